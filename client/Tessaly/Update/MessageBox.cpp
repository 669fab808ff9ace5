#include "client/Tessaly/Update/MessageBox.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"

namespace quor {
namespace {

std::vector<std::shared_ptr<MessageBox>> showed;
std::vector<engine::Ref<engine::Node>> hidden;  // ready to be used again, the one hidden longest first

template <class T>
T& Part(const engine::Node& box, const std::string& path) {
  const engine::Node* node = box.Find(path);
  T* part = node ? node->Get<T>() : nullptr;
  if (!part) throw std::runtime_error("the message box lacks " + path);
  return *part;
}

engine::Node* TakeBox(const std::string& title) {
  std::erase_if(hidden, [](const auto& box) { return !box; });
  if (!hidden.empty()) {
    engine::Node* box = hidden.front();
    hidden.erase(hidden.begin());
    return box;
  }
  engine::Node* box = Assets::InstantiateGameObjectByResources("MessageBox");
  if (!box) throw std::runtime_error("there is no message box");
  box->name = title;
  return box;
}

}  // namespace

std::shared_ptr<MessageBox> MessageBox::Show(const std::string& title, const std::string& content,
                                             const std::string& ok, const std::string& no) {
  const auto box = std::make_shared<MessageBox>();
  box->boxObject = TakeBox(title);
  box->Fill(title, content);
  box->FillButton("Buttons/Ok", ok, EventId::Ok);
  box->FillButton("Buttons/No", no, EventId::No);
  box->boxObject->SetActive(true);
  box->boxObject->SetAsLastSibling();
  showed.push_back(box);
  return box;
}

void MessageBox::Fill(const std::string& title, const std::string& content) {
  Part<engine::Label>(*boxObject, "TitleBg/Title").SetText(title);
  Part<engine::Label>(*boxObject, "Content/Text").SetText(content);
}

void MessageBox::FillButton(const std::string& name, const std::string& text, EventId id) {
  auto& button = Part<engine::Button>(*boxObject, name);
  button.node->SetActive(!text.empty());
  button.onClick.Clear();
  button.onClick.Add(nullptr, [this, id] { HandleEvent(id); });
  Part<engine::Label>(*boxObject, name + "/Text").SetText(text);
}

void MessageBox::HandleEvent(EventId id) {
  answer = id;
  const auto calls = std::exchange(onComplete, {});
  Close();
  for (const auto& call : calls) call(id);
}

void MessageBox::Close() {
  Hide();
  std::erase_if(showed, [this](const auto& box) { return box.get() == this; });
}

void MessageBox::Hide() {
  if (boxObject) {
    boxObject->SetActive(false);
    hidden.push_back(boxObject);
  }
  boxObject = nullptr;
  onComplete.clear();
}

void MessageBox::CloseAll() {
  for (const auto& box : std::exchange(showed, {})) box->Hide();
}

void MessageBox::Dispose() {
  CloseAll();
  for (engine::Node* box : std::exchange(hidden, {})) {
    if (box) box->Destroy();
  }
}

}  // namespace quor
