/*
 * Feeds small JSON texts to the readers of settings and checks defaults, path resolution and
 * errors. Deployment tests go through a file in a temporary folder, while the JSON reader gets its
 * text directly.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/FrameWork/FrameTools/Json/JsonUtil.h"
#include "engine/base/Files.h"
#include "tests/client/FrameWork/Game.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Pair;
using testing::ThrowsMessage;

TEST(Deployment, ReadsPathsFromItsOwnFolder) {
  const Game game;
  const auto file = game.folder / "deployment.json";
  engine::WriteFile(file,
                    R"({"host":"example.org","certificateAuthority":"ca.pem","clientCertificate":"/keys/me.p12"})");
  const Deployment read = Deployment::Read(file);
  EXPECT_EQ(read.host, "example.org");
  // The text names no port, so the default stands.
  EXPECT_EQ(read.port, 7103);
  // A relative path is taken from the folder of the settings file, an absolute one is kept.
  EXPECT_EQ(read.certificateAuthority, game.folder / "ca.pem");
  EXPECT_EQ(read.clientCertificate, "/keys/me.p12");
}

TEST(Deployment, NamesFileAndMemberOfAnError) {
  const Game game;
  const auto file = game.folder / "deployment.json";
  const auto read = [&] { Deployment::Read(file); };
  // The file doesn't exist yet, and the error must name it even so.
  EXPECT_THAT(read, ThrowsMessage<std::runtime_error>(HasSubstr("deployment.json")));
  for (const auto& [text, member] : {std::pair(R"({"host":7})", "host"), {R"({"port":"b"})", "port"}}) {
    engine::WriteFile(file, text);
    EXPECT_THAT(read, ThrowsMessage<std::runtime_error>(AllOf(HasSubstr("deployment.json"), HasSubstr(member))));
  }
}

TEST(JsonUtil, ReadsOneFlatObjectOfTexts) {
  EXPECT_THAT(JsonUtil::ReadJsonToDictionary(R"({"a":"b","n":1.5,"t":true})").value(),
              testing::ElementsAre(Pair("a", "b"), Pair("n", "1.5"), Pair("t", "True")));
  // A blank text is no error but gives no dictionary, whereas a list, a cut-off object or a nested
  // one throws.
  for (const char* blank : {"", " \n"}) EXPECT_FALSE(JsonUtil::ReadJsonToDictionary(blank)) << blank;
  for (const char* wrong : {"[]", "{", R"({"a":{}})"}) {
    EXPECT_THROW(JsonUtil::ReadJsonToDictionary(wrong), nlohmann::json::exception) << wrong;
  }
}
