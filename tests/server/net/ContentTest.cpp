#include <gtest/gtest.h>
#include <httplib.h>

#include "server/files/Files.h"
#include "server/net/Certificates.h"
#include "server/net/Content.h"
#include "tests/TempFolder.h"

namespace {

class ContentTest : public testing::Test {
 protected:
  ContentTest() {
    client.set_ca_cert_path(certificates.authority.c_str());
    client.set_keep_alive(false);
  }

  const TempFolder folder{"content"};
  const server::Certificates certificates = [this] {
    server::WriteFile(folder / "content" / "bundles" / "a.bin", "0123456789");
    return server::Certificates::In(folder / "server");
  }();
  server::Content content{folder / "content", certificates};
  httplib::Client client{content.Address()};
  const httplib::Headers fromSeven = {httplib::make_range_header({{7, -1}})};
};

}  // namespace

TEST_F(ContentTest, ServesFilesAndPartsOfThem) {
  const auto whole = client.Get("/bundles/a.bin");
  ASSERT_TRUE(whole) << to_string(whole.error());
  EXPECT_EQ(whole->body, "0123456789");
  const auto rest = client.Get("/bundles/a.bin", fromSeven);
  ASSERT_TRUE(rest);
  EXPECT_EQ(rest->status, 206);
  EXPECT_EQ(rest->get_header_value("Content-Range"), "bytes 7-9/10");
  EXPECT_EQ(rest->body, "789");
  EXPECT_EQ(content.BytesSent(), 13);
  for (const ssize_t first : {5, 50}) {
    const auto beyond = client.Get("/bundles/a.bin", {httplib::make_range_header({{first, 99}})});
    EXPECT_TRUE(beyond && beyond->body == "0123456789") << first;
  }
  for (const char* path : {"/bundles/b.bin", "/../server/server-key.pem"}) {
    const auto missing = client.Get(path);
    EXPECT_TRUE(missing && missing->status == 404) << path;
  }
}

TEST_F(ContentTest, SuffersWhatItIsTold) {
  content.InjectFault({.wholeFiles = true});
  const auto whole = client.Get("/bundles/a.bin", fromSeven);
  ASSERT_TRUE(whole);
  EXPECT_EQ(whole->status, 200);
  EXPECT_EQ(whole->body, "0123456789");

  std::string received;
  const auto receive = [&](const char* bytes, size_t count) {
    received.append(bytes, count);
    return true;
  };
  content.InjectFault({.cutAfter = 4});
  EXPECT_FALSE(client.Get("/bundles/a.bin", receive));
  EXPECT_EQ(received, "0123");

  content.InjectFault({.silent = true});
  client.set_read_timeout(0, 50000);
  EXPECT_FALSE(client.Get("/bundles/a.bin"));

  content.InjectFault({.bytesPerSecond = 100});
  client.set_read_timeout(5);
  const auto slow = client.Get("/bundles/a.bin");
  ASSERT_TRUE(slow);
  EXPECT_EQ(slow->body, "0123456789");
}
