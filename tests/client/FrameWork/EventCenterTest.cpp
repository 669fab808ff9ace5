/*
 * Registers listeners for events, broadcasts, and compares the order in which they were heard.
 * Receivers append their names to the shared list `heard`, which `HeardOfGold` empties before it
 * broadcasts and then returns. The tests leave entries of destroyed receivers behind and rely on
 * the event center to skip them, while a free function has no such end and must be removed by the
 * test itself.
 */
#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "protocol/pvp.pb.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::ThrowsMessage;

namespace {

std::vector<std::string> heard;

struct Ear : engine::Object {
  explicit Ear(std::string name) : name(std::move(name)) {}
  std::string name;
  // Runs after the name is recorded, so a receiver that throws or destroys itself here has still
  // been heard.
  std::function<void()> then = [] {};

  void Gold() {
    heard.push_back(name);
    then();
  }
  void Diamond() { heard.push_back(name + " diamond"); }
};

void FreeGold() { heard.push_back("free"); }

constexpr auto gold = EventMsgType::GoldChange;

std::vector<std::string> HeardOfGold() {
  heard.clear();
  EventCenter::Broadcast<gold>();
  return heard;
}

}  // namespace

TEST(EventCenter, CallsListenersInOrderOncePerEntry) {
  Ear a{"a"}, b{"b"};
  EXPECT_THAT(HeardOfGold(), IsEmpty());
  EventCenter::AddListener<gold, &Ear::Gold>(&a);
  EventCenter::AddListener<gold, &Ear::Gold>(&b);
  EventCenter::AddListener<gold, &Ear::Diamond>(&a);
  EventCenter::AddListener<gold, &Ear::Gold>(&a);
  EventCenter::AddListener<gold, &FreeGold>();
  EXPECT_THAT(HeardOfGold(), ElementsAre("a", "b", "a diamond", "a", "free"));

  // `a` stands in the list twice with `Gold`, first and fourth. The fourth goes, so "a" keeps its
  // place before "b".
  EventCenter::RemoveListener<gold, &Ear::Gold>(&a);
  EXPECT_THAT(HeardOfGold(), ElementsAre("a", "b", "a diamond", "free")) << "the last equal entry goes";
  EventCenter::RemoveListener<gold, &FreeGold>();
  // `b` was not registered with `Diamond`. This passes silently because the event still has other
  // listeners; without any it would throw.
  EventCenter::RemoveListener<gold, &Ear::Diamond>(&b);
  EXPECT_THAT(HeardOfGold(), ElementsAre("a", "b", "a diamond")) << "removing a stranger changes nothing";
}

TEST(EventCenter, WalksTheListItBeganWith) {
  Ear a{"a"}, b{"b"}, late{"late"};
  EventCenter::AddListener<gold, &Ear::Gold>(&a);
  EventCenter::AddListener<gold, &Ear::Gold>(&b);
  // Changes the list from within the broadcast: `b` is still called and `late` is not, and the
  // next broadcast finds `late` alone.
  a.then = [&] {
    EventCenter::RemoveListener<gold, &Ear::Gold>(&a);
    EventCenter::RemoveListener<gold, &Ear::Gold>(&b);
    EventCenter::AddListener<gold, &Ear::Gold>(&late);
  };
  EXPECT_THAT(HeardOfGold(), ElementsAre("a", "b"));
  EXPECT_THAT(HeardOfGold(), ElementsAre("late"));
}

TEST(EventCenter, SkipsDestroyedReceivers) {
  auto view = std::make_unique<Ear>("view");
  auto other = std::make_unique<Ear>("other");
  Ear last{"last"};
  EventCenter::AddListener<gold, &Ear::Gold>(view.get());
  EventCenter::AddListener<gold, &Ear::Gold>(other.get());
  EventCenter::AddListener<gold, &Ear::Gold>(&last);
  view.reset();
  // The receiver goes in the middle of its own call, and the walk must still get to `last`.
  other->then = [&] { other.reset(); };
  EXPECT_THAT(HeardOfGold(), ElementsAre("other", "last"));
  EXPECT_THAT(HeardOfGold(), ElementsAre("last"));
}

TEST(EventCenter, AThrowingListenerEndsItsBroadcastOnly) {
  Ear a{"a"}, b{"b"};
  a.then = [] { throw std::runtime_error("ouch"); };
  EventCenter::AddListener<gold, &Ear::Gold>(&a);
  EventCenter::AddListener<gold, &Ear::Gold>(&b);
  // The function itself is handed over, not its result, so that the matcher makes the call and
  // catches the exception.
  EXPECT_THAT(HeardOfGold, ThrowsMessage<std::runtime_error>("ouch"));
  EXPECT_THAT(heard, ElementsAre("a"));
  a.then = [] {};
  EXPECT_THAT(HeardOfGold(), ElementsAre("a", "b"));
}

TEST(EventCenter, HandsArgumentsOn) {
  struct Model : engine::Object {
    uint32_t id = 0;
    float sum = 0;
    void Target(const protoDef::pvpTarget& target) { id = target.id(); }
    void Tower(float height, float seconds) { sum = height + seconds; }
  } model;
  EventCenter::AddListener<EventMsgType::PKID, &Model::Target>(&model);
  EventCenter::AddListener<EventMsgType::TowerBuilding, &Model::Tower>(&model);
  protoDef::pvpTarget target;
  target.set_id(7);
  EventCenter::Broadcast<EventMsgType::PKID>(target);
  // The integer 2 is converted to the listener's `float`, which gives 2 + 0.5 = 2.5.
  EventCenter::Broadcast<EventMsgType::TowerBuilding>(2, 0.5f);
  EXPECT_EQ(model.id, 7u);
  EXPECT_EQ(model.sum, 2.5f);
}

TEST(EventCenter, RefusesToRemoveFromAnEventWithoutListeners) {
  constexpr auto end = EventMsgType::UFOEnd;
  const auto remove = [] { EventCenter::RemoveListener<end, &FreeGold>(); };
  EXPECT_THAT(remove, ThrowsMessage<std::logic_error>("移除监听错误：没有事件码UFOEnd"));
  EventCenter::AddListener<end, &FreeGold>();
  // Takes the last listener away, after which the event counts as unknown again and the next
  // removal throws.
  remove();
  EXPECT_THAT(remove, ThrowsMessage<std::logic_error>("移除监听错误：没有事件码UFOEnd"));
}
