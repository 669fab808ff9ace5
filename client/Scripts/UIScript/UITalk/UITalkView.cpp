/*
 * Draws the dialogue form: puts the line it is given on one half, types its text with a tween and
 * caches the portraits. `Refresh` clears both halves and asks the controller for the first line;
 * from then on the buttons call the controller, which calls back into `TalkLogic`. The talk index
 * rises in `DoTextDone`, whether the tween ran to its end or a click cut it short, and this is how
 * the controller gets to the next line.
 */
#include "client/Scripts/UIScript/UITalk/UITalkView.h"

#include <utility>

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/ConfigTool/ConfigHelper.h"
#include "client/Scripts/Manager/AtlasMgr.h"
#include "client/Scripts/UIScript/UITalk/UITalkController.h"
#include "client/Tessaly/Runtime/Core/Assets.h"
#include "engine/base/Time.h"
#include "engine/draw/Image.h"
#include "engine/draw/Label.h"
#include "engine/motion/Figure.h"
#include "engine/scene/Type.h"
#include "tables/StoryTables.h"

COMPONENT(UITalkView, UIBase, FIELD(Content), FIELD(leftNode), FIELD(rightNode), FIELD(leftImage), FIELD(rightImage),
          FIELD(leftSpineNode), FIELD(rightSpineNode), FIELD(leftNameText), FIELD(rightNameText),
          FIELD(leftContentText), FIELD(rightContentText), FIELD(nextBtn), FIELD(skipBtn), FIELD(talkSpeed),
          FIELD(talkEase))

using QuenmarkConfig::PlotPeopleDefine;

void UITalkView::Awake() {
  UIBase::Awake();
  UIUtils::ButtonAddListener(nextBtn, [] { UITalkController::Instance().OpenViewGoNextTalkStep(); });
  UIUtils::ButtonAddListener(skipBtn, [this] { ChangeIsSkip(); });
}

void UITalkView::SetViewToControl() { UITalkController::Instance().view = this; }

void UITalkView::Refresh() {
  // With a tween still running, the first line of the new talk would be taken for a completion and
  // appear at once.
  tween.Kill();
  for (const Side& side : {SideOf(true), SideOf(false)}) {
    side.node->SetActive(false);
    side.nameText->SetText("");
    side.contentText->SetText("");
  }
  UITalkController& player = UITalkController::Instance();
  const UITalkModel::TalkData* talk = player.model.GetTalkData();
  // Without a line the content stays hidden, and the start below ends the talk immediately.
  Content->SetActive(talk && !talk->topic_front.empty());
  // Lies before the present time, so the first step isn't refused.
  nextClickTime = -1;
  // Both flags are set before the start, because a step does nothing while `IsTalking` is false
  // and ends the talk while `IsSkip` is true.
  player.IsTalking = true;
  player.IsSkip = false;
  player.OpenViewStartPlotTalk();
}

void UITalkView::OnClosing() {
  // A tween that ran on would call `DoTextDone` and move the index after the form has closed.
  tween.Kill();
  DestroyPortraits();
}

// A step accepted at second 10 blocks further ones up to and including 10.5.
void UITalkView::ResetTime() { nextClickTime = engine::Time::Now() + clickInterval; }

void UITalkView::ChangeIsSkip() {
  // The flag goes first, since the step reads it to end the talk instead of showing a line.
  UITalkController::Instance().IsSkip = true;
  UITalkController::Instance().OpenViewGoNextTalkStep();
}

// Gathers the widgets of one half, so that the code below needs no separate branches for left and
// right.
UITalkView::Side UITalkView::SideOf(bool isLeft) const {
  return isLeft ? Side{leftNode, leftImage, leftSpineNode, leftNameText, leftContentText}
                : Side{rightNode, rightImage, rightSpineNode, rightNameText, rightContentText};
}

void UITalkView::TalkLogic(int32_t stateID, const std::string& roleName, const std::string& talkStr,
                           int32_t plotPeopleID) {
  const PlotPeopleDefine* speaker = ConfigHelper::tableConfig->GetPlotPeopleByID(plotPeopleID);
  // An unknown speaker is logged, but the line still appears, without a portrait.
  if (!speaker) MyLog::LogError("GetPlotPeopleByID failed, ID: {0}", plotPeopleID);
  ShowLine(stateID, roleName, talkStr, speaker);
}

void UITalkView::TalkLogic(int32_t stateID, const std::string& roleName, const std::string& talkStr,
                           const QuenmarkConfig::AtlasStructure& spritePath) {
  // Wraps the picture in a temporary row, so both overloads share one path; the row need only live
  // until `ShowLine` returns.
  const PlotPeopleDefine speaker{.PlotType = QuenmarkConfig::PlotPeopleType::sprite, .spriteName = spritePath};
  ShowLine(stateID, roleName, talkStr, &speaker);
}

void UITalkView::ShowLine(int32_t stateID, const std::string& roleName, const std::string& talkStr,
                          const PlotPeopleDefine* speaker) {
  if (stateID != 0 && stateID != 1) {
    return MyLog::LogError("剧情对话人物数量超出限制! 检查PlotCfg表 stateID:{0}", stateID);
  }
  // Side 1 gives the right half here, and the next line hides the left one.
  const Side side = SideOf(stateID == 0);
  SideOf(stateID != 0).node->SetActive(false);
  side.node->SetActive(true);
  ChangeImage(side, speaker);
  SetContentText(side, roleName, talkStr);
}

void UITalkView::SetContentText(const Side& side, const std::string& roleName, const std::string& talkStr) {
  side.nameText->SetText(roleName);
  // A running tween means that this is the same line again, as the index hasn't risen yet: show
  // the whole text and count the line as done.
  if (tween.Running()) {
    tween.Kill();
    side.contentText->SetText(talkStr);
    return DoTextDone();
  }
  side.contentText->SetText("");
  tween = engine::Tween::Type(side.contentText, talkStr, talkSpeed);
  tween.SetEase(talkEase).OnComplete([this] { DoTextDone(); });
}

void UITalkView::DoTextDone() {
  UITalkModel& model = UITalkController::Instance().model;
  // After the last of three lines the index goes from 2 to 3, the number of lines, and the next
  // step ends the talk.
  model.SetTalkIndex(model.TalkIndex() + 1);
}

void UITalkView::ChangeImage(const Side& side, const PlotPeopleDefine* speaker) {
  // Cached portraits stay under the half where they last spoke, so all are hidden before one is
  // shown.
  for (const auto& [key, portrait] : portraits) {
    if (portrait.object) portrait.object->SetActive(false);
  }
  const bool isStill = speaker && speaker->PlotType == QuenmarkConfig::PlotPeopleType::sprite;
  side.image->node->SetActive(isStill);
  if (isStill) return ShowStill(side, speaker->spriteName);

  engine::Node* object = speaker ? GetPrefabSpine(*speaker) : nullptr;
  if (!object) return;
  // A shared portrait may have spoken last on the other half, so it is moved for every line.
  object->SetParent(side.spineNode);
  object->SetActive(true);
  if (auto* figure = object->GetInChildren<engine::Figure>()) {
    // Rows that share an object can differ in skin and animation, so both are set anew each time.
    figure->SetSkin(speaker->SpineInfo.SkineName);
    figure->ResetSlots();
    figure->SetAnimation(0, speaker->SpineInfo.AnimationName, false);
  }
}

void UITalkView::ShowStill(const Side& side, const QuenmarkConfig::AtlasStructure& spritePath) {
  const AtlasMgr::Sprite sprite = AtlasMgr::Instance().LoadSpriteByAtlas(spritePath);
  if (!sprite) MyLog::LogError("Plots Change {0} Sprite arg is null!", side.node == leftNode.get() ? "Left" : "Right");
  side.image->SetSprite(sprite);
}

// The player has one portrait object and all NPCs share another; other speakers have one for each template.
static std::string PortraitKey(const PlotPeopleDefine& speaker) {
  const bool isShared = speaker.SpinePrefabType != QuenmarkConfig::PrefabType::Other_Plot;
  return isShared ? QuenmarkConfig::NameOf(speaker.SpinePrefabType) : speaker.SpineInfo.prefabPath;
}

// Only looks the portrait up; unlike `GetPrefabSpine` it never loads one.
engine::Node* UITalkView::FindCachePrefab(const PlotPeopleDefine& speaker) const {
  const auto found = portraits.find(PortraitKey(speaker));
  return found == portraits.end() ? nullptr : found->second.object.get();
}

engine::Node* UITalkView::GetPrefabSpine(const PlotPeopleDefine& speaker) {
  const auto [entry, isNew] = portraits.try_emplace(PortraitKey(speaker));
  Portrait& portrait = entry->second;
  // Just the first speaker with a key loads an object; later ones get the same object, even if
  // their `prefabPath` differs.
  if (isNew) portrait.object = quor::Assets::InstantiateAssets(speaker.SpineInfo.prefabPath, portrait.request);
  return portrait.object;
}

void UITalkView::DestroyPortraits() {
  // The exchange leaves the map empty, so the next opening loads its portraits afresh. Each object
  // is destroyed before the request that came with it is released.
  for (const auto& [key, portrait] : std::exchange(portraits, {})) {
    if (portrait.object) portrait.object->Destroy();
    if (portrait.request) portrait.request->Release();
  }
}
