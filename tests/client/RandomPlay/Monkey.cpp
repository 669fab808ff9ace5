/*
 * Turns a seeded sequence of random numbers into touches, typing, pauses and trouble with the
 * connection. Move draws one kind of move by percentage. Most kinds get their target from Choose,
 * which weighs the controls on screen, and then act through Pointer; the troubles are set on the
 * local server and taken back afterwards. ReturnToCity uses the same touches with a strong liking
 * for ways out. Note records what is done, so that a logged error or an exception can be printed
 * with the moves before it.
 */
#include "tests/client/RandomPlay/Monkey.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <iostream>
#include <stdexcept>
#include <vector>

#include "client/FrameWork/UIExtension/MyButton.h"
#include "client/FrameWork/UIFrameWork/UIRoot.h"
#include "client/Screen.h"
#include "client/Scripts/Network/Balances.h"
#include "client/Scripts/Network/NetWorkMgr.h"
#include "client/Scripts/Network/Request/Player.h"
#include "client/Scripts/UIScript/UIBackGround/BackGroundController.h"
#include "client/Scripts/UIScript/UIPVE/BoxItem.h"
#include "client/Scripts/UIScript/UIPVE/UIPVEFindPath.h"
#include "client/Scripts/UIScript/UIShowRewards/UIShowRewardsController.h"
#include "client/Scripts/UIScript/UITraining/BuildPetCtrl.h"
#include "client/Scripts/UIScript/UITraining/TrainingGround.h"
#include "client/Scripts/UIScript/UITutorial/TutorialController.h"
#include "engine/base/Log.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Renderer.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Pointer.h"

using engine::Node;
using engine::Pointer;
using engine::Vector2;

namespace {

// In long frames, as on a slow device, which gives more play for the processor's time.
void Pass(double seconds, double longestFrame = 0.25) {
  // Rounding up keeps each frame within the limit while the sum stays exact: 0.6 seconds become 3
  // frames of 0.2.
  const int frames = static_cast<int>(std::ceil(seconds / longestFrame));
  for (int frame = 0; frame < frames; ++frame) {
    LocalServer::Settle();
    engine::App::Step(static_cast<float>(seconds / frames));
  }
  LocalServer::Settle();  // before anything is done to the server
}

void PassFrame() { Pass(1.0 / 30); }

bool WantsTouches(const Node& node) {
  return node.Get<engine::PointerClick>() || node.Get<engine::PointerDown>() || node.Get<engine::PointerDrag>();
}

// What is drawn and reacts to a finger, covered or not.
std::vector<Node*> Controls() {
  std::vector<Node*> controls;
  for (const engine::Renderer::Visible& visible : engine::Renderer::VisibleGraphics()) {
    if (!visible.graphic->TakesTouches()) continue;
    Node* node = visible.graphic->node;
    while (node && !WantsTouches(*node)) node = node->Parent();
    // Several graphics, such as an icon and its caption, can lead up to the same control, which
    // must enter the draw only once.
    if (node && std::ranges::find(controls, node) == controls.end()) controls.push_back(node);
  }
  return controls;
}

// The lesson on buying goods ends with a purchase alone, and begins anew when its dialog is closed.
bool LeadsOut(const Node& node) {
  // With no way out at all, ReturnToCity likes every control equally and doesn't close the dialog
  // over and over.
  if (TutorialController::Instance().IsAt(GuideStep::BuyGoods)) return false;
  std::string name = node.name;
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  const auto isInName = [&](const char* word) { return name.find(word) != std::string::npos; };
  return node.name == "BuildingBtn" ||
         std::ranges::any_of(std::array{"close", "backbtn", "return", "cancel", "skip", "exit"}, isInName);
}

bool Builds(const Node& node) { return node.name == "updateBtn" || node.name == "buildBtn"; }

bool IsDragon(const Node& node) {
  return node.name == "dragonBtn" || node.Path().ends_with("UIDragonView/GetRewardsBtn");
}

bool IsCityInReach() {
  return BackGroundController::Instance().IsMain && !UIRoot::Instance()->popMask->ActiveSelf() &&
         Screen::FindPressable("BuildingBtn");
}

bool IsAllSettled() { return NetWorkMgr::Instance()->IsIdle() && !Balances::IsRewardPending(); }

std::string WhatIsStuck() {
  // Asked in this order because the last line is true only when the city is in reach and no
  // request is open.
  if (!IsCityInReach()) return "no way to the city";
  if (!NetWorkMgr::Instance()->IsIdle()) return "an answer never came";
  const size_t queued = UIShowRewardsController::Instance().CacheRewardsInfoQueue.size();
  return "a reward never came, with " + std::to_string(queued) + " in the queue";
}

Vector2 MiddleOnScreen(const Node& node) { return Pointer::WorldToScreen(node.WorldRect().Center()); }

// Of the battle map, without its obstacles.
std::vector<BoxItem*> CellsInReach() {
  const Node* map = Screen::Find("UIPVEView");
  if (!map) return {};
  std::vector<BoxItem*> cells = map->GetAllInChildren<BoxItem>();
  // A cell stays only if the node found at its middle belongs to the map's path finding, so cells
  // beneath another form are dropped.
  std::erase_if(cells, [](const BoxItem* cell) {
    const Node* touched = Pointer::At(MiddleOnScreen(*cell->node));
    while (touched && !touched->Get<UIPVEFindPath>()) touched = touched->Parent();
    return !touched || cell->boxType == BoxType::Obstacle;
  });
  return cells;
}

// All requests but the login. Mere questions are told by their names.
std::vector<ProtoBufType> Requests(bool withQuestions) {
  using enum ProtoBufType;
  constexpr ProtoBufType questions[] = {Coin, Item, Items, PvpInit, PvpTop, PvpStopTime, ArenaMaxTimes};
  std::vector<ProtoBufType> found;
  const auto add = [&](ProtoBufType id, std::string_view name) {
    // Requests have the top bit of their 16-bit id set: 0x8003 passes, 0x0003 doesn't.
    const bool isRequest = static_cast<uint16_t>(id) & 0x8000;
    const bool isQuestion = name.find("Get") != name.npos || std::ranges::count(questions, id);
    if (isRequest && id != Login && (withQuestions || !isQuestion)) found.push_back(id);
  };
// The included list expands to one call of add for each message, with its enum value and its
// spelling.
#define MESSAGE(number, name, type) add(name, #name);
#include "protocol/MessageIds.inc"
#undef MESSAGE
  return found;
}

// The guide's mask lets touches through at its target alone.
const Node* GuidesTarget() {
  const TutorialController& guide = TutorialController::Instance();
  return guide.isTutorialing && guide.tmpMybutton ? guide.tmpMybutton->node : nullptr;
}

}  // namespace

Monkey::Monkey(Play& game, uint32_t seed, Line line)
    : game(game),
      line(line),
      chance(seed),
      stopListening(engine::ListenToLog(
          [this](const engine::LogEntry& entry) {
            if (entry.kind > engine::LogKind::Warning) std::cout << "That error came after:\n" << LastMoves();
          },
          false)) {}

// The listener holds a pointer to this monkey, and would be called on a dead object if it outlived
// it.
Monkey::~Monkey() { stopListening(); }

void Monkey::Move() {
  struct Kind {
    int percent;
    void (Monkey::*make)();
  };
  // The percentages must add up to 100. With less, a high roll would find no entry, and the result
  // of the search is dereferenced unchecked.
  static constexpr Kind kinds[] = {{63, &Monkey::Tap},     {6, &Monkey::TapTwice},    {5, &Monkey::TapAnywhere},
                                   {4, &Monkey::Hold},     {11, &Monkey::Drag},       {4, &Monkey::Wait},
                                   {3, &Monkey::SkipTime}, {1, &Monkey::LoseRequest}, {1, &Monkey::LoseAnswer},
                                   {2, &Monkey::BeRefused}};
  // True for moves 1 to 59, then 200 to 259, 400 to 459 and so on.
  isBuilding = ++moveCount % 200 < 60;
  if (line == Line::Slow) SetLatency(Below(21) / 10.0);
  // Typing comes on top of the drawn move and doesn't replace it.
  if (engine::InputField::Focused()) Type();
  int roll = Below(100);
  // The roll is used up entry by entry: 65 leaves 2 after Tap's 63, then falls below 0 at
  // TapTwice's 6, which is chosen.
  const Kind& kind = *std::ranges::find_if(kinds, [&](const Kind& one) { return (roll -= one.percent) < 0; });
  (this->*kind.make)();
  // Often the next move comes while a form still opens or closes.
  constexpr double pauses[] = {0.03, 0.1, 0.25, 0.5, 0.5};
  Pass(pauses[Below(std::size(pauses))]);
}

void Monkey::ReturnToCity() {
  constexpr int patience = 400;
  Note("wants to return to the city");
  SetLatency(0);
  // Old counts would spoil the liking for ways out: a close button touched 9 times before would
  // weigh 1000 / 10^2 = 10 instead of 1000.
  touches.clear();
  for (int move = 0; move < patience; ++move) {
    if (IsCityInReach()) {
      Play::RunUntilAnswered();
      // Checked again because an answer may have opened another form, and because RunUntilAnswered
      // can give up while requests are still open.
      if (IsCityInReach() && IsAllSettled()) return;
    } else if (move % 8 == 7) {
      Below(2) ? Drag() : Hold();  // the guide asks for these too
    } else {
      Tap(Choose([](const Node& node) { return LeadsOut(node) ? 1000 : 1; }));
    }
    Pass(0.5);
  }
  throw std::runtime_error(WhatIsStuck() + "; these can be pressed: " + Screen::ListPressable() + "\n" + LastMoves());
}

std::string Monkey::LastMoves() const {
  std::string text;
  for (const std::string& move : lastMoves) text += "  " + move + "\n";
  return text;
}

// On the map and the meadow it matters where a touch lands, and chance alone hardly ever hits.
void Monkey::Tap() {
  // In a battle nine of ten taps go to the cells; the rest go to the other controls, or there
  // would be no way to press a button there.
  if (const std::vector<BoxItem*> cells = CellsInReach(); !cells.empty() && Below(10) > 0) return TapCell(cells);
  const Node* node = Choose();
  if (node && node->Get<BuildPetCtrl>()) return DragToGround(*node);
  Tap(node);
}

void Monkey::TapCell(std::vector<BoxItem*> cells) {
  const auto isFree = [](const BoxItem* cell) { return cell->boxType == BoxType::Normal; };
  // Half the time only cells with something on them remain. The test for all being free keeps the
  // list from becoming empty, as Below can't take a limit of 0.
  if (Below(2) && !std::ranges::all_of(cells, isFree)) std::erase_if(cells, isFree);
  const Node& cell = *cells[Below(std::ssize(cells))]->node;
  Note("taps " + cell.Path());
  Pointer::Press(MiddleOnScreen(cell));
  Pointer::Release(MiddleOnScreen(cell));
  Pass(0.25 + Below(3));  // of the walk
}

void Monkey::DragToGround(const Node& pet) {
  const auto grounds = engine::Scene::Root().GetAllInChildren<TrainingGround>();
  // With no ground to drop it on, the pet is simply tapped.
  if (grounds.empty()) return Tap(&pet);
  const Vector2 way = Pointer::WorldToScreen(grounds[Below(std::ssize(grounds))]->node->WorldPosition()) -
                      Pointer::WorldToScreen(pet.WorldPosition());
  Slide(MiddleOnScreen(pet), way);
}

void Monkey::TapTwice() {
  const Node* node = Choose();
  if (!node) return;
  // Taken once, before the first tap, since that tap may close the form and take the node with it.
  const Vector2 place = MiddleOnScreen(*node);
  Note("taps twice " + node->Path());
  for (int tap = 0; tap < 2; ++tap) {
    Pointer::Press(place);
    Pointer::Release(place);
    PassFrame();
  }
}

void Monkey::TapAnywhere() {
  const Vector2 place = AnyPlace();
  const Node* node = Pointer::At(place);
  Note("taps somewhere on " + (node ? node->Path() : "nothing"));
  Pointer::Press(place);
  Pointer::Release(place);
}

void Monkey::Hold() {
  const Node* node = Choose();
  if (!node) return;
  // Kept for the release, as the node may be gone after the 0.5 to 2.5 seconds of holding.
  const Vector2 place = MiddleOnScreen(*node);
  Note("holds " + node->Path());
  Pointer::Press(place);
  Pass(0.5 + Below(3));
  Pointer::Release(place);
}

void Monkey::Drag() {
  const auto isDragged = [](const Node& node) { return node.Get<engine::PointerDrag>() ? 30 : 1; };
  // Each end of the drag is, with even chance, a control or any place. Controls that handle drags
  // weigh 30 times as much, and when Choose finds nothing, any place serves.
  const Node* node = Below(2) ? Choose(isDragged) : nullptr;
  const Vector2 from = node ? MiddleOnScreen(*node) : AnyPlace();
  const Node* target = Below(2) ? Choose(isDragged) : nullptr;
  Slide(from, (target ? MiddleOnScreen(*target) : AnyPlace()) - from);
}

void Monkey::Wait() {
  if (Below(30) == 0) return WaitForDragon();
  const int seconds = Below(10) == 0 ? 20 : 2;
  Note("waits " + std::to_string(seconds) + " s");
  Pass(seconds);
}

// His interval counts game time, and is longer than a run of moves.
void Monkey::WaitForDragon() {
  constexpr int patience = 600;
  if (Below(2)) ReturnToCity();
  Note("waits for the dragon");
  // Frames of a whole second keep this long wait cheap. It ends as soon as the dragon's view is
  // there, or after 600 seconds.
  for (int second = 0; second < patience && !Screen::Find("UIDragonView"); ++second) Pass(1, 1);
  Pass(1 + Below(30));  // he moves on to the top bar
  Tap(Choose([](const Node& node) { return IsDragon(node) ? 1000 : 1; }));
}

void Monkey::SkipTime() {
  if (Below(3) == 0) {
    Note("stays up until just before midnight");
    return game.JumpToHour(23.999);
  }
  // Half of the absences last 3 to 62 minutes, the others anything from 3 minutes to just over two
  // days.
  const int minutes = 3 + (Below(2) ? Below(60) : Below(48 * 60));
  // The order must match the values of Play::Absence, as the index is cast to it below.
  constexpr const char* ways[] = {"in the background", "disconnected", "asleep"};
  const int way = Below(std::size(ways));
  Note(std::string("is ") + ways[way] + " for " + std::to_string(minutes) + " minutes");
  game.ReturnAfter(minutes * 60, static_cast<Play::Absence>(way));
}

void Monkey::LoseRequest() {
  Note("loses the connection");
  // Dropped before the tap, so that whatever the tap asks for meets a lost connection.
  game.local->server->Drop();
  LocalServer::Settle();
  Tap();
}

void Monkey::LoseAnswer() {
  // The answer is held back for a second, which leaves time to drop the connection between request
  // and answer.
  game.local->server->Delay(1);
  Tap();
  PassFrame();
  Note("loses the connection before the answer");
  game.local->server->Drop();
  // Back to the delay of this move, or all later answers would take a second.
  game.local->server->Delay(latency);
}

void Monkey::BeRefused() {
  constexpr protoDef::errCode reasons[] = {protoDef::unknownError, protoDef::coinNotEnough, protoDef::GDPNotEnough,
                                           protoDef::itemNotEnough, protoDef::toUpgrade};
  const protoDef::errCode reason = reasons[Below(std::size(reasons))];
  const bool isDiskFull = Below(3) == 0;
  const std::vector<ProtoBufType> requests = Requests(isDiskFull);
  Note((isDiskFull ? "is refused everything: " : "is refused whatever changes something: ") +
       protoDef::errCode_Name(reason));
  for (const ProtoBufType request : requests) game.local->server->Refuse(request, reason);
  for (int taps = 2 + Below(5); taps > 0; --taps) {
    Tap();
    Pass(0.5);
  }
  // The same list as above, so no request stays refused after this move.
  for (const ProtoBufType request : requests) game.local->server->AnswerAgain(request);
  if (isDiskFull) NetWorkRequest::ReqHeartBeat();  // refused balances are asked for again after the next one
  Note("is refused no more");
}

void Monkey::Type() {
  // Includes a number too large for 64 bits, letters outside ASCII, and markup with format
  // characters.
  constexpr const char* texts[] = {"", " ", "0", "7", "-1", "99999999999999999999", "桃花村", "<b>{0}%s", "🙂"};
  const std::string text = texts[Below(std::size(texts))];
  Note("types '" + text + "'");
  if (Below(2)) engine::InputField::Focused()->SelectAll();
  engine::InputField::Focused()->Insert(text);
}

// Ways out are taken less often, or no form would be tried in depth. In its spells of building the monkey never tires
// of the upgrade buttons, or a new village wouldn't grow up to the later talks.
double Monkey::UsualWeight(const Node& node) {
  // A fixed weight, not divided by the touches, so it stays 20 however often the button was
  // pressed.
  if (isBuilding && Builds(node)) return 20;
  if (isBuilding && LeadsOut(node)) return 2;
  // An ordinary control weighs 1 when new and 0.2 after four touches, a way out 0.3 and then 0.06.
  return (LeadsOut(node) ? 0.3 : 1) / (1 + touches[node.Path()]);
}

// Null when nothing can be reached.
const Node* Monkey::Choose(const std::function<double(const Node&)>& liking) {
  // The guide's target is taken without a test for reach and isn't counted as a touch. One time in
  // four the monkey tries something else.
  if (GuidesTarget() && Below(4) > 0) return GuidesTarget();
  struct Entrant {
    double time;
    Node* node;
  };
  // A race of exponential waiting times draws by weight, and only the leaders need the costly test for reach.
  std::vector<Entrant> race;
  for (Node* node : Controls()) {
    // With a liking, the touches count squared, so a favourite that leads nowhere soon gives way
    // to others: 1000 falls to 250 after one touch and to 62.5 after three.
    const double weight = liking ? liking(*node) / std::pow(1 + touches[node->Path()], 2) : UsualWeight(*node);
    // The random fraction lies strictly between 0 and 1, which keeps the logarithm finite. The
    // smallest time wins: a fraction of 0.5 gives 0.69 at weight 1 but 0.035 at weight 20.
    race.push_back({-std::log((1 + Below(1000000)) / 1000001.0) / weight, node});
  }
  // Stable, so that equal times keep the order of drawing and the same seed gives the same choice.
  std::ranges::stable_sort(race, {}, &Entrant::time);
  const auto winner = std::ranges::find_if(race, [](const Entrant& one) { return Pointer::CanReach(*one.node); });
  if (winner == race.end()) return nullptr;
  // Counted by path and not by node, so the count outlasts a form that is closed and built anew.
  ++touches[winner->node->Path()];
  return winner->node;
}

// As fingers do: anywhere on it, also at its edge, and slipping a little.
void Monkey::Tap(const Node* node) {
  if (!node) return TapAnywhere();
  Note("taps " + node->Path());
  const engine::Rect rect = node->WorldRect();
  const auto within = [this](float size) { return size * static_cast<float>(Below(101)) / 100; };
  const Vector2 place = Pointer::WorldToScreen({rect.x + within(rect.width), rect.y + within(rect.height)});
  const Node* touched = Pointer::At(place);
  // The random place may be covered or belong to something else; then the tap is left to
  // Pointer::Tap.
  if (!touched || !touched->IsBelow(node)) return Pointer::Tap(*node);
  const auto slip = [this] { return static_cast<float>(Below(41) - 20); };  // which is still a click
  Pointer::Press(place);
  if (Below(2)) PassFrame();
  Pointer::Release(place + Vector2{slip(), slip()});
}

void Monkey::Slide(Vector2 from, Vector2 way) {
  const Node* node = Pointer::At(from);
  Note("drags " + (node ? node->Path() : "nothing") + " by " + std::to_string(std::lround(way.x)) + ", " +
       std::to_string(std::lround(way.y)));
  Pointer::Press(from);
  // The finger goes 30% of the way and then all of it, with a frame after each, so the game sees a
  // drag under way before the release.
  for (const float part : {0.3f, 1.0f}) {
    Pointer::Move(from + way * part);
    PassFrame();
  }
  Pointer::Release(from + way);
}

Vector2 Monkey::AnyPlace() {
  const Vector2 size = engine::App::ScreenSize();
  return {static_cast<float>(Below(static_cast<int>(size.x))), static_cast<float>(Below(static_cast<int>(size.y)))};
}

void Monkey::SetLatency(double seconds) {
  // Remembered so that LoseAnswer can restore it and Note can mention it.
  latency = seconds;
  game.local->server->Delay(latency);
}

void Monkey::Note(const std::string& what) {
  constexpr size_t kept = 20;
  const std::string delay = std::to_string(std::lround(latency * 1000));
  const std::string move = latency > 0 ? what + " (answers take " + delay + " ms)" : what;
  if (std::getenv("VERBOSE")) std::cout << "The monkey " << move << std::endl;
  lastMoves.push_back(move);
  if (lastMoves.size() > kept) lastMoves.pop_front();
}
