#include "engine/draw/Label.h"
#include "engine/draw/Template.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"
#include "tests/engine/widgets/Touching.h"

using namespace engine;

namespace {

class InputFieldTest : public TouchingTest {
 protected:
  InputField* Make(const std::string& rules) {
    const std::string json = R"({"name": "field", "size": [300, 60], "Image": {}, "InputField": {)" + rules +
                             R"("placeholder": "hint"}, "children": [{"name": "label", "Label": {}},
                             {"name": "hint", "Label": {"text": "…"}}]})";
    InputField* field = Template::Parse("field", json)->Instantiate(nullptr)->Get<InputField>();
    field->onEnd.Add(nullptr, [this](const std::string& text) { ended.push_back(text); });
    return field;
  }
  std::vector<std::string> ended;
};

}  // namespace

TEST_F(InputFieldTest, WritesWhereTheCursorStands) {
  InputField* field = Make("");
  field->SetText(" 市长 <b>");
  EXPECT_EQ(field->Text(), " 市长 <b>");
  EXPECT_EQ(field->node->Find("label")->Get<Label>()->Text(), Label::Escape(" 市长 <b>"));
  EXPECT_FALSE(InputField::Focused());
  Pointer::Tap(*field->node);
  ASSERT_EQ(InputField::Focused(), field);
  field->MoveCursor(-4);
  field->Insert("大人");
  EXPECT_EQ(field->Text(), " 市长大人 <b>");
  field->Backspace();
  EXPECT_EQ(field->Text(), " 市长大 <b>");
  field->MoveCursor(-2, true);
  EXPECT_EQ(field->Selected(), "长大");
  field->Insert("民");
  field->Delete();
  EXPECT_EQ(field->Text(), " 市民<b>");
  field->SelectAll();
  field->Backspace();
  field->Backspace();
  field->Delete();
  EXPECT_EQ(field->Text(), "");

  field->Insert("好");
  Pointer::Press({5, 5});
  EXPECT_FALSE(InputField::Focused());
  EXPECT_EQ(ended, (std::vector<std::string>{"好"}));
  EXPECT_EQ(field->node->Find("label")->Get<Label>()->Text(), "好");

  Pointer::Release({5, 5});
  Pointer::Tap(*field->node);
  field->SelectAll();
  field->Compose("新村");
  EXPECT_EQ(field->node->Find("label")->Get<Label>()->Text(), "新村|");
  Pointer::Press({5, 5});
  EXPECT_EQ(field->Text(), "新村") << "what was shown is taken";
}

TEST_F(InputFieldTest, LeavesOutWhatItDoesNotTake) {
  const struct {
    const char* rules;
    const char* typed;
    const char* text;
  } cases[] = {
      {"", "一\n二\t三", "一二三"},
      {R"("characterLimit": 3, )", "一二三四五", "一二三"},
      {R"("characterLimit": 3, "digitsOnly": true, )", "1a二-234", "123"},
  };
  for (const auto& test : cases) {
    InputField* field = Make(test.rules);
    Pointer::Tap(*field->node);
    field->Insert(test.typed);
    field->Insert("");
    EXPECT_EQ(field->Text(), test.text);
    field->node->Destroy();
    EXPECT_FALSE(InputField::Focused());
  }
}
