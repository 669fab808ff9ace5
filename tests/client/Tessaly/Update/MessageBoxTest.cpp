#include "client/Tessaly/Update/MessageBox.h"
#include "tests/client/Tessaly/Update/Update.h"

using quor::MessageBox;
using EventId = MessageBox::EventId;

TEST_F(UpdateTest, KeepsQuestionsApart) {
  std::vector<std::string> heard;
  const auto hear = [&](const std::string& name) {
    return [&heard, name](EventId id) { heard.push_back(name + (id == EventId::Ok ? " yes" : " no")); };
  };
  const auto first = MessageBox::Show("提示", "一");
  const auto second = MessageBox::Show("提示", "二", "重试", "");
  ASSERT_EQ(Boxes().size(), 2u);
  EXPECT_FALSE(Boxes()[1]->Find("Buttons/No")->ActiveSelf());
  first->onComplete = {hear("a"), hear("b")};
  second->onComplete = {hear("c"), [&](EventId) { MessageBox::Show("提示", "三"); }};
  Press("Ok");
  EXPECT_TRUE(second->isOk());
  EXPECT_EQ(heard, std::vector<std::string>{"c yes"});
  ASSERT_EQ(Boxes().size(), 2u);
  EXPECT_EQ(Asked(), "三");
  EXPECT_TRUE(second->isOk()) << "whatever becomes of the next question";

  MessageBox::CloseAll();
  EXPECT_FALSE(first->IsOpen() || first->answer) << "no answer is not yes";
  EXPECT_TRUE(Boxes().empty());
  const auto last = MessageBox::Show("提示", "四");
  last->onComplete = {hear("d")};
  Press("No");
  EXPECT_FALSE(last->isOk());
  EXPECT_EQ(heard, (std::vector<std::string>{"c yes", "d no"}));
  MessageBox::Dispose();
  engine::App::Step();
  EXPECT_EQ(engine::Scene::Root().Find("提示"), nullptr);
}
