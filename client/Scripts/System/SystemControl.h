#pragma once

// The game's systems, each found by its class:
//
//   SystemControl::Get<PlayerSystem>()->GetGold();
class SystemControl {
 public:
  // Makes them, once, when the tables are loaded and the player is logged in.
  static void SystemInit();

  // Null until the system is made.
  template <class System>
  static System* Get() {
    return instance<System>;
  }

 private:
  template <class... Systems>
  static void CreateSystem();

  template <class System>
  static inline System* instance = nullptr;
};
