#pragma once

#include <string>

// Short notices over the game, which fade by themselves.
class Message {
 public:
  static void Push(const std::string& msg);
};
