#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace quor {

// Asks the player something while the game's own forms aren't there yet. Several can be open at once; each question has
// an object of its own, while what shows it is used again.
class MessageBox {
 public:
  enum class EventId : int32_t { Ok, No };

  // Called with the answer in the order of their adding; never when the box is closed without one.
  std::vector<std::function<void(EventId)>> onComplete;
  std::optional<EventId> answer;
  bool isOk() const { return answer == EventId::Ok; }
  bool IsOpen() const { return boxObject != nullptr; }
  void Close();

  // A button without a text is left out.
  static std::shared_ptr<MessageBox> Show(const std::string& title, const std::string& content,
                                          const std::string& ok = "确定", const std::string& no = "取消");
  static void CloseAll();
  static void Dispose();

 private:
  void Fill(const std::string& title, const std::string& content);
  void FillButton(const std::string& name, const std::string& text, EventId id);
  void HandleEvent(EventId id);
  void Hide();

  engine::Ref<engine::Node> boxObject;  // while it is open
};

}  // namespace quor
