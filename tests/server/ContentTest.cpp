/*
 * Starts the content server on a temporary folder and fetches files from it with a client that
 * trusts the server's own authority.
 */
#include <gtest/gtest.h>
#include <httplib.h>
#include <unistd.h>

#include "server/Certificates.h"
#include "server/Content.h"
#include "server/Files.h"

TEST(Content, ServesFilesAndPartsOfThem) {
  // The process id keeps runs at the same time apart.
  const auto folder = std::filesystem::temp_directory_path() / ("village-content-" + std::to_string(getpid()));
  server::WriteFile(folder / "content" / "bundles" / "a.bin", "0123456789");
  const auto certificates = server::Certificates::In(folder / "server");
  const server::Content content(folder / "content", certificates);

  httplib::Client client(content.Address());
  client.set_ca_cert_path(certificates.authority.c_str());
  const auto whole = client.Get("/bundles/a.bin");
  ASSERT_TRUE(whole) << to_string(whole.error());
  EXPECT_EQ(whole->body, "0123456789");
  // From byte 7 to the end, since -1 leaves the range open.
  const auto rest = client.Get("/bundles/a.bin", {httplib::make_range_header({{7, -1}})});
  ASSERT_TRUE(rest);
  EXPECT_EQ(rest->status, 206);
  EXPECT_EQ(rest->body, "789");
  // The second path leads out of the content folder into its neighbour and must look just as
  // missing.
  for (const char* path : {"/bundles/b.bin", "/../server/server-key.pem"}) {
    const auto missing = client.Get(path);
    EXPECT_TRUE(missing && missing->status == 404) << path;
  }
  std::filesystem::remove_all(folder);
}
