#include <gmock/gmock.h>

#include <thread>

#include "client/FrameWork/FrameTools/Deployment.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/app/App.h"
#include "engine/base/Files.h"
#include "engine/draw/Graphic.h"
#include "server/net/Certificates.h"
#include "server/net/Content.h"
#include "tests/TempFolder.h"

using quor::AssetRequest;
using quor::Assets;

namespace {

class WebRequestTest : public testing::Test {
 protected:
  void SetUp() override {
    setenv("https_proxy", "http://localhost:1", 1);  // where nobody is
    engine::App::Start({.dataFolder = folder / "data", .packageFolder = folder, .headless = true});
    const auto certificates = server::Certificates::In(folder / "server");
    Deployment::Current().certificateAuthority = certificates.authority;
    engine::WriteFile(folder / "files/note.txt", "你好");
    engine::WriteFile(folder / "files/dot.png", engine::PackPng(2, 1, {0xff0000ff, 0xff00ff00}));
    engine::WriteArchive(folder / "files/a.pack", {{"a.txt", "packed"}});
    content = std::make_unique<server::Content>(folder / "files", certificates);
  }
  void TearDown() override {
    engine::App::End();
    content.reset();
  }

  template <class Request>
  static void Finish(Request& request) {
    for (int i = 0; i < 2000 && !request.IsDone(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    ASSERT_TRUE(request.IsDone());
  }
  template <class T>
  std::shared_ptr<AssetRequest> Get(const std::string& file) {
    const auto request = Assets::LoadAsset(content->Address() + "/" + file, typeid(T));
    EXPECT_FALSE(request->IsDone());
    Finish(*request);
    return request;
  }

  const TempFolder folder{"web"};
  std::unique_ptr<server::Content> content;
};

}  // namespace

TEST_F(WebRequestTest, GivesWhatWasAskedFor) {
  EXPECT_EQ(Get<engine::TextAsset>("note.txt")->text, "你好");
  EXPECT_EQ(Get<engine::Asset>("a.pack")->bytes, *engine::ReadFile(folder / "files/a.pack"));
  const auto picture = Get<engine::Sprite>("dot.png");
  EXPECT_EQ(picture->error, "");
  const auto sprite = std::dynamic_pointer_cast<const engine::Sprite>(picture->asset);
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->texture->width, 2);
  picture->Unload();
  EXPECT_FALSE(picture->asset);
}

TEST_F(WebRequestTest, SaysWhatWentWrong) {
  const auto missing = Get<engine::Asset>("none");
  EXPECT_NE(missing->error, "");
  EXPECT_EQ(missing->bytes, "");
  EXPECT_EQ(missing->loadState, quor::LoadState::LoadAsset);
  Deployment::Current().certificateAuthority = folder / "server/none.pem";
  EXPECT_NE(Get<engine::TextAsset>("note.txt?again")->error, "") << "the server can't prove who it is";
}

TEST_F(WebRequestTest, OpensAnArchive) {
  Assets::dataPath = content->Address() + "/";
  const auto bundle = Assets::LoadBundle("a.pack");
  Finish(*bundle);
  EXPECT_EQ(bundle->error, "");
  ASSERT_TRUE(bundle->assetBundle);
  EXPECT_EQ(bundle->assetBundle->Read("a.txt"), "packed");
  bundle->Unload();
  EXPECT_TRUE(std::filesystem::is_empty(folder / "data/Web"));
}
