#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <string>

// What the connection and its handlers call in the rest of the game, which fills this when it starts. An empty function
// does nothing.
struct NetWorkNeeds {
  std::function<void(const std::string& form, const std::any& data)> showForm;
  std::function<void(const std::string& form)> closeForm;
  std::function<void(const std::string& text)> pushMessage;
  std::function<void(int32_t item, int32_t count)> updateItem;  // of the ledger
  std::function<void(uint64_t gold)> addGold;
  std::function<void()> nameChanged;

  static NetWorkNeeds& Instance();
};

template <class... Declared, class... Arguments>
void CallIfSet(const std::function<void(Declared...)>& function, const Arguments&... arguments) {
  if (function) function(arguments...);
}
