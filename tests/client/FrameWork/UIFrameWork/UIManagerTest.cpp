/*
 * Drives the form manager with one test form for each kind of layer and behaviour, and checks what
 * is visible, what can be pressed and which masks remain. `SetUp` builds a template for each row
 * of `kinds`; a test then opens and closes forms by name and lets frames pass for the animations.
 * Forms report their life to the shared list `calls`, which `Calls` hands out and empties. Many
 * tests end with `ExpectAllAlive`, which proves that the manager is still usable whatever went
 * before.
 */
#include <gmock/gmock.h>

#include "client/FrameWork/EventMessage/EventCenter.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"
#include "tests/client/Forms.h"

using engine::Node;
using engine::Pointer;
using engine::Ref;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> calls;

// A form with one button that records what the manager does to it. The hooks let a test act, or
// throw, from inside a callback.
struct Form : UIBase {
  Ref<MyButton> Button;
  int clicks = 0;
  std::function<void()> onClick;
  std::function<void()> onRefresh;

  void Awake() override {
    UIBase::Awake();
    UIUtils::ButtonAddListener(Button, [this] {
      // Counted before the hook runs, so the click stands even if the hook closes the form.
      ++clicks;
      if (onClick) onClick();
    });
  }
  void Refresh() override {
    // Recorded first, so that a throwing hook doesn't hide the call.
    calls.push_back(myName + " refreshed");
    if (onRefresh) onRefresh();
  }
  void OnShowed() override {
    calls.push_back(myName + " showed");
    UIBase::OnShowed();
  }
  void OnClosed() override {
    calls.push_back(myName + " closed");
    UIBase::OnClosed();
  }
};

// The classes add nothing but their names, by which templates, the manager and `Find` tell the
// forms apart.
struct NormalForm : Form {};
struct FixedForm : Form {};
struct LooseForm : Form {};
struct MenuForm : Form {};
struct PopForm : Form {};
struct OtherPopForm : Form {};
struct QueuedForm : Form {};
struct OtherQueuedForm : Form {};
struct PageForm : Form {};
struct OtherPageForm : Form {};
struct GuideForm : Form {};
struct LostForm : Form {};

// What a test expects of a form. A form that doesn't close slowly is hidden within the call to
// close it and reports no closing. `isFirstView` marks the pop-ups that wait for one another in a
// queue. A null `layer` leaves the parent unchecked.
struct Kind {
  const char* name;
  const char* type;
  const char* layer;  // of the UI root
  bool closesSlowly = true;
  bool isFirstView = false;
};
const Kind kinds[] = {{"NormalForm", "Normal", "normalRoot"},
                      {"FixedForm", "Fixed", "fixedRoot"},
                      {"LooseForm", "NonFixed", nullptr},
                      {"MenuForm", "Menu", "menuRoot"},
                      {"PopForm", "PopUp", "popupRoot"},
                      {"OtherPopForm", "PopUp", "popupRoot"},
                      {"QueuedForm", "PopUp", "popupRoot", true, true},
                      {"OtherQueuedForm", "PopUp", "popupRoot", true, true},
                      {"PageForm", "Page", "pageRoot", false},
                      {"OtherPageForm", "Page", "pageRoot", false},
                      {"GuideForm", "Tutorial", "tutorialRoot", false},
                      {"LostForm", "NetWork", "netWorkRoot", false}};

// The clips made in `SetUp` last 0.3 seconds; longer ones may need a larger number here.
constexpr int animation = 12;  // frames that entering and closing take at most

class UIManagerTest : public FormsTest {
 protected:
  void SetUp() override {
    std::map<std::string, std::string> templates;
    for (const Kind& kind : kinds) {
      // The form fills its parent, and its button grows on entering and shrinks on closing, which
      // gives both ways a span of frames that a test can interrupt.
      templates[kind.name] = std::string(R"({"anchor": "stretch", ")") + kind.name + R"(": {"uiBaseType": ")" +
                             kind.type + R"(", "isFirstView": )" + (kind.isFirstView ? "true" : "false") + R"(},
        "Animator": {"clips": [{"name": "Enter", "keys": {"Button.scale": [[0, 0.5], [0.3, 1]]}},
                               {"name": "Exit", "keys": {"Button.scale": [[0, 1], [0.3, 0.5]]}}]},
        "children": [{"use": "Button", "name": "Button"}]})";
    }
    Start(templates);
    EventCenter::AddListener<EventMsgType::BackGroundMove, &UIManagerTest::Hear>(this);
    // The list is global and may still hold calls from the test before.
    calls.clear();
  }
  void Hear(bool held) { heard.push_back(held); }

  // Looks among inactive forms as well, so a closed or preloaded form is found. Null means that it
  // hasn't been made yet or has been destroyed.
  static Form* Find(const std::string& name) {
    for (Form* form : engine::Scene::Root().GetAllInChildren<Form>(true)) {
      if (form->ClassName() == name) return form;
    }
    return nullptr;
  }
  static bool IsShown(const std::string& name) {
    const Form* form = Find(name);
    // A form under an inactive layer counts as hidden, even if its own node is active.
    return form && form->node->ActiveInHierarchy();
  }
  // This is a real tap, not a mere question: it raises `clicks` and runs `onClick`. A button that
  // is covered or masked can't be reached, gets no tap and yields false.
  static bool CanPress(const std::string& name) {
    Form* form = Find(name);
    if (!form || !IsShown(name)) return false;
    const int before = form->clicks;
    if (Pointer::CanReach(*form->Button->node)) Pointer::Tap(*form->Button->node);
    return form->clicks == before + 1;
  }
  static std::vector<std::string> Calls() { return std::exchange(calls, {}); }
  // Two masks can block input, one for pop-ups and one for opening; a test that has finished must
  // find both off.
  static bool IsMasked() { return root()->popMask->ActiveSelf() || root()->OpenMask->ActiveSelf(); }
  static UIRoot* root() { return UIRoot::Instance(); }

  // Closes everything; then each form opens, can be pressed, and closes.
  void ExpectAllAlive() {
    for (const Kind& kind : kinds) {
      // The hooks go first, since one that opens a form while all are being closed would spoil the
      // check.
      if (Form* form = Find(kind.name)) form->onClosedAction = form->onEnteredAction = nullptr;
    }
    // Lets animations that are under way finish before the closing begins.
    Steps(animation);
    // Pop-ups are closed together, then each form by name, which also reaches the kinds that the
    // first call may leave.
    forms.CloseAllUIToPopShow();
    for (const Kind& kind : kinds) forms.CloseUIForms(kind.name);
    Steps(animation);
    EXPECT_FALSE(IsMasked());
    for (const Kind& kind : kinds) EXPECT_FALSE(IsShown(kind.name)) << kind.name;
    for (const Kind& kind : kinds) {
      forms.ShowUIForms(kind.name);
      Steps(animation);
      EXPECT_TRUE(CanPress(kind.name)) << kind.name;
      forms.CloseUIForms(kind.name);
      Steps(animation);
      EXPECT_FALSE(IsShown(kind.name)) << kind.name;
      EXPECT_FALSE(IsMasked()) << kind.name;
    }
  }

  // The base class with its `game` is constructed first, so the application is already running
  // when this instance is fetched.
  UIManager& forms = UIManager::Instance();
  std::vector<bool> heard;
};

}  // namespace

COMPONENT(Form, UIBase, FIELD(Button))
COMPONENT(NormalForm, Form)
COMPONENT(FixedForm, Form)
COMPONENT(LooseForm, Form)
COMPONENT(MenuForm, Form)
COMPONENT(PopForm, Form)
COMPONENT(OtherPopForm, Form)
COMPONENT(QueuedForm, Form)
COMPONENT(OtherQueuedForm, Form)
COMPONENT(PageForm, Form)
COMPONENT(OtherPageForm, Form)
COMPONENT(GuideForm, Form)
COMPONENT(LostForm, Form)

TEST_F(UIManagerTest, EachKindLiesInItsLayerAndClosesInItsWay) {
  for (const Kind& kind : kinds) {
    const std::string name = kind.name;
    forms.ShowUIForms(name);
    // Opening is immediate: the form is visible and refreshed before the call returns, and just
    // the report of being shown waits for the animation.
    EXPECT_TRUE(IsShown(name)) << name;
    EXPECT_THAT(Calls(), ElementsAre(name + " refreshed"));
    if (kind.layer) {
      EXPECT_EQ(Find(name)->node->Parent()->name, kind.layer);
    }
    Steps(animation);
    EXPECT_THAT(Calls(), ElementsAre(name + " showed"));
    EXPECT_TRUE(CanPress(name)) << name;
    forms.CloseUIForms(name);
    // A slow form is still visible right after the call; the others are gone already.
    EXPECT_EQ(IsShown(name), kind.closesSlowly) << name;
    Steps(animation);
    EXPECT_FALSE(IsShown(name)) << name;
    // The flag serves as a number: one report of closing from a slow form, none from the others.
    EXPECT_EQ(Calls().size(), kind.closesSlowly) << name;
  }
  ExpectAllAlive();
}

TEST_F(UIManagerTest, PopUpsWaitInTheirQueueOrLieAboveOneAnother) {
  forms.ShowUIForms("QueuedForm");
  forms.ShowUIForms("OtherQueuedForm");
  Steps(animation);
  EXPECT_FALSE(IsShown("OtherQueuedForm"));
  // The waiting pop-up is counted along with the visible one.
  EXPECT_EQ(forms.GetPopUpCount(), 2);
  // These two aren't in the queue, so they open at once above the queued form. Closing them from
  // the top makes the one below reachable again.
  forms.ShowUIForms("PopForm");
  forms.ShowUIForms("OtherPopForm");
  Steps(animation);
  EXPECT_FALSE(CanPress("PopForm"));
  forms.CloseUIForms("OtherPopForm");
  Steps(animation);
  EXPECT_TRUE(CanPress("PopForm"));
  EXPECT_FALSE(CanPress("QueuedForm"));
  forms.CloseUIForms("PopForm");
  Steps(animation);
  EXPECT_TRUE(CanPress("QueuedForm"));
  forms.CloseUIForms("QueuedForm");
  EXPECT_TRUE(IsShown("OtherQueuedForm")) << "the next one doesn't wait for the end of the closing";
  Steps(animation);
  EXPECT_TRUE(CanPress("OtherQueuedForm"));
  // Sent once as the first pop-up came and not again for the other three. The matching false
  // follows when the last one has closed.
  EXPECT_THAT(heard, ElementsAre(true));
  forms.CloseUIForms("OtherQueuedForm");
  Steps(animation);
  EXPECT_THAT(heard, ElementsAre(true, false));
  EXPECT_FALSE(IsMasked());
}

TEST_F(UIManagerTest, AWaitingPopUpCanBeTakenBack) {
  forms.ShowUIForms("QueuedForm");
  forms.ShowUIForms("OtherQueuedForm");
  // Takes the form out of the queue; otherwise it would come up when the first one closes.
  forms.CloseUIForms("OtherQueuedForm");
  Steps(animation);
  EXPECT_TRUE(CanPress("QueuedForm"));
  forms.CloseUIForms("QueuedForm");
  Steps(animation);
  EXPECT_FALSE(IsShown("OtherQueuedForm"));
  EXPECT_FALSE(IsMasked());
}

TEST_F(UIManagerTest, OneThatIsPreloadedOnTheScreenStaysAsItIs) {
  forms.ShowUIForms("QueuedForm", 7);
  // Preloading a visible form must neither hide it nor replace its data, the 7. A form that wasn't
  // open is made but stays hidden.
  forms.PreloadUIForms("QueuedForm");
  EXPECT_TRUE(IsShown("QueuedForm"));
  EXPECT_EQ(*Find("QueuedForm")->Data<int>(), 7);
  forms.PreloadUIForms("NormalForm");
  ASSERT_TRUE(Find("NormalForm"));
  EXPECT_FALSE(IsShown("NormalForm"));
}

TEST_F(UIManagerTest, OpeningEndsAClosingAndTheOtherWayRound) {
  for (const char* form : {"NormalForm", "PopForm", "QueuedForm"}) {
    const std::string name = form;
    // Throws away the closing report left by the previous form.
    Calls();
    forms.ShowUIForms(name);
    Steps(3);
    EXPECT_FALSE(CanPress(name)) << name << " while it enters";
    forms.CloseUIForms(name);
    // Closing three frames into the entrance finishes it on the spot, so "showed" is reported
    // although the animation was cut short.
    EXPECT_THAT(Calls(), ElementsAre(name + " refreshed", name + " showed"));
    Steps(3);
    forms.ShowUIForms(name);
    // The reverse case: opening first completes the running closing, then refreshes. Reports thus
    // come in pairs, whichever way the form is interrupted.
    EXPECT_THAT(Calls(), ElementsAre(name + " closed", name + " refreshed"));
    Steps(animation);
    EXPECT_THAT(Calls(), ElementsAre(name + " showed"));
    EXPECT_TRUE(CanPress(name)) << name;
    forms.CloseUIForms(name);
    Steps(animation);
  }
  ExpectAllAlive();
}

TEST_F(UIManagerTest, AFormMayOpenItselfAgainWhenItHasClosed) {
  for (const char* name : {"NormalForm", "PopForm", "QueuedForm"}) {
    forms.ShowUIForms(name);
    // Two closings are followed by a reopening. By the third the count has run out and the form
    // stays closed.
    int again = 2;
    Find(name)->onClosedAction = [&] {
      if (again-- > 0) forms.ShowUIForms(name);
    };
    for (int closed = 0; closed < 2; ++closed) {
      Steps(animation);
      Find(name)->CloseBase();
      // Twice the time, for the closing and for the entrance that follows it.
      Steps(2 * animation);
      EXPECT_TRUE(CanPress(name)) << name;
    }
    forms.CloseUIForms(name);
    Steps(animation);
    EXPECT_FALSE(IsShown(name)) << name;
    EXPECT_FALSE(IsMasked()) << name;
  }
}

TEST_F(UIManagerTest, DestroyedFormsLeaveNothingBehind) {
  for (const Kind& kind : kinds) {
    // Destroyed once in the middle of its entrance and once when it stands still. The second round
    // also shows that a destroyed form is made anew.
    for (const int frames : {1, animation}) {
      forms.ShowUIForms(kind.name);
      Steps(frames);
      // The reference turns false when its form is destroyed, which is checked below.
      const Ref<Form> first = Find(kind.name);
      first->DestroySelf();
      Steps(animation);
      EXPECT_FALSE(first);
      EXPECT_FALSE(IsMasked()) << kind.name << " after " << frames;
    }
  }
  forms.ShowUIForms("QueuedForm");
  forms.ShowUIForms("OtherQueuedForm");
  Find("QueuedForm")->DestroySelf();
  Steps(animation);
  EXPECT_TRUE(CanPress("OtherQueuedForm")) << "it was waiting for the destroyed one";
  ExpectAllAlive();
}

// The error is what fails a played test.
TEST_F(UIManagerTest, AnUnknownNameIsAnErrorAndMasksNothing) {
  std::vector<std::string> errors;
  // A listener of its own, because `TakeLog` keeps the messages without their kind. It is stopped
  // before `errors` goes out of scope.
  const auto stopListening = engine::ListenToLog(
      [&](const engine::LogEntry& entry) {
        if (entry.kind > engine::LogKind::Warning) errors.push_back(entry.message);
      },
      false);
  forms.ShowUIForms("Nowhere");
  stopListening();
  EXPECT_THAT(errors, testing::Contains(testing::HasSubstr("UIName:Nowhere")));
  EXPECT_FALSE(IsMasked());
}

TEST_F(UIManagerTest, AFormThatNobodySeesMasksNothing) {
  root()->normalRoot->SetActive(false);
  forms.ShowUIForms("NormalForm");
  // Under an inactive layer no entrance can be waited for, so "showed" must come within the call.
  EXPECT_THAT(Calls(), ElementsAre("NormalForm refreshed", "NormalForm showed"));
  EXPECT_FALSE(IsMasked());
  root()->normalRoot->SetActive(true);
  // No frame has passed since the layer came back: the form is ready at once.
  EXPECT_TRUE(CanPress("NormalForm"));
}

TEST_F(UIManagerTest, PausedButtonsAreAllAllowedAgain) {
  forms.ShowUIForms("NormalForm");
  Steps(animation);
  UIUtils::TutorialPauseAllButtonClick();
  forms.ShowUIForms("PopForm");
  Steps(animation);
  // The second pause also covers the pop-up opened since the first. `NormalForm` is paused twice
  // by now, yet a single call to allow must free it.
  UIUtils::TutorialPauseAllButtonClick();
  EXPECT_FALSE(CanPress("PopForm"));
  forms.CloseUIForms("PopForm");
  Steps(animation);
  EXPECT_FALSE(CanPress("NormalForm"));
  UIUtils::TutorialAllowAllButtonClick();
  EXPECT_TRUE(CanPress("NormalForm"));
  ExpectAllAlive();
}

// Whatever is opened, closed and destroyed in whatever order, also from inside the forms' own callbacks.
TEST_F(UIManagerTest, NoOrderOfCallsLeavesAMaskOrADeadButton) {
  std::vector<const char*> cast;  // few forms at a time, so that they meet
  const auto any = [&] { return cast[engine::Random::Range(0, cast.size())]; };
  std::string story;
  // Takes one random action on a random form. Of twelve choices five open, three close, one
  // destroys, two leave an action for later and one closes several forms. If the form doesn't
  // exist yet or the nesting is too deep, some choices do nothing.
  const std::function<void(int)> act = [&](int depth) {
    const std::string name = any();
    Form* form = Find(name);
    const int choice = engine::Random::Range(0, 12);
    // Keeps a record for a failed run, with one ">" for each level of nesting.
    const auto tell = [&](const char* what) { story += std::string(depth, '>') + what + name + "\n"; };
    if (choice < 5) {
      tell("show ");
      forms.ShowUIForms(name);
    } else if (choice < 8) {
      tell("close ");
      forms.CloseUIForms(name);
    } else if (choice == 8 && form) {
      tell("destroy ");
      form->DestroySelf();
    } else if (choice == 9 && form && depth < 3) {
      tell("later, when closed, ");
      // `depth` is copied because this call has returned by the time the hook runs; `act` and the
      // rest live as long as the test.
      form->onClosedAction = [&, depth] { act(depth + 1); };
    } else if (choice == 10 && form && depth < 3) {
      tell("later, when entered, ");
      form->onEnteredAction = [&, depth] { act(depth + 1); };
    } else if (choice == 11) {
      tell("close all but not only ");
      forms.CloseAllUIToPopShow();
      forms.CloseUIToAllPage();
    }
  };
  // Stops at the first seed that fails, so `story`, which starts anew with each seed, describes
  // exactly the failing one.
  for (int seed = 1; seed <= 12 && !HasFailure(); ++seed) {
    // A fixed seed makes the same story happen again on the next run.
    engine::Random::Seed(seed);
    cast.clear();
    while (cast.size() < 3) cast.push_back(kinds[engine::Random::Range(0, std::size(kinds))].name);
    story = "seed " + std::to_string(seed) + "\n";
    for (int step = 0; step < 40; ++step) {
      act(0);
      // From 0 to 8 frames, and 0 in 7 of 15 cases. That is less than `animation`, so calls often
      // meet a form that is still entering or closing.
      const int frames = engine::Random::Range(0, 3) * engine::Random::Range(0, 5);
      story += std::to_string(frames) + " frames\n";
      Steps(frames);
    }
    ExpectAllAlive();
  }
  if (HasFailure()) std::cout << story;
}

TEST_F(UIManagerTest, AFormThatThrowsLeavesNoMaskBehind) {
  const auto fail = [] { throw std::runtime_error("on purpose"); };
  // Makes the form without showing it, so that the hooks are in place before its first opening.
  forms.PreloadUIForms("PopForm");
  // One failure strikes while the form opens, the other when it has closed; neither may leave the
  // input blocked.
  Find("PopForm")->onRefresh = Find("PopForm")->onClosedAction = fail;
  forms.ShowUIForms("PopForm");
  Steps(animation);
  EXPECT_TRUE(CanPress("PopForm"));
  forms.CloseUIForms("PopForm");
  Steps(animation);
  EXPECT_FALSE(IsMasked());
}

TEST_F(UIManagerTest, AClosingFormTakesNoClicksUntilItOpensAgain) {
  for (const char* name : {"PopForm", "NormalForm"}) {
    forms.ShowUIForms(name);
    Steps(animation);
    Find(name)->onClick = [&] { forms.CloseUIForms(name); };
    // The first tap starts the closing, and the second meets the form while it closes and must not
    // count.
    for (int tap = 0; tap < 2; ++tap) {
      Pointer::Tap(*Find(name)->Button->node);
      Steps(1);
    }
    EXPECT_EQ(Find(name)->clicks, 1) << name;
    forms.ShowUIForms(name);
    Steps(animation);
    // The tap made here runs `onClick` and closes the form again, which is why another wait
    // follows.
    EXPECT_TRUE(CanPress(name)) << name;
    Steps(animation);
  }
}
