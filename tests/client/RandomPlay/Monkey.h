#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "tests/client/Play.h"

class BoxItem;

// Plays without a plan: taps, holds, drags, types, waits, leaves, loses the connection and is refused. It prefers what
// it has touched least, and so finds its way into all forms. The same seed gives the same play. Each error that the
// game logs is printed with the last moves; the variable VERBOSE prints all moves.
class Monkey {
 public:
  enum class Line { Quick, Slow };  // a slow one takes up to two seconds for an answer, another time with each move
  Monkey(Play& game, uint32_t seed, Line line);
  ~Monkey();

  void Move();
  // By touches alone, until nothing lies above the city and all is answered and claimed. Throws when it is stuck.
  void ReturnToCity();
  std::string LastMoves() const;

 private:
  void Tap();
  void TapTwice();
  void TapAnywhere();
  void Hold();
  void Drag();
  void Wait();
  void WaitForDragon();
  void SkipTime();
  void LoseRequest();
  void LoseAnswer();
  void BeRefused();
  void Type();

  double UsualWeight(const engine::Node& node);
  const engine::Node* Choose(const std::function<double(const engine::Node&)>& liking = {});
  void Tap(const engine::Node* node);
  void TapCell(std::vector<BoxItem*> cells);
  void DragToGround(const engine::Node& pet);
  void Slide(engine::Vector2 from, engine::Vector2 way);
  engine::Vector2 AnyPlace();
  int Below(int limit) { return static_cast<int>(chance() % static_cast<uint32_t>(limit)); }
  void SetLatency(double seconds);
  void Note(const std::string& move);

  Play& game;
  const Line line;
  std::mt19937 chance;  // its own, so that the game's chance doesn't depend on it
  std::map<std::string, int> touches;
  std::deque<std::string> lastMoves;
  double latency = 0;
  int moveCount = 0;
  bool isBuilding = false;
  std::function<void()> stopListening;
};
