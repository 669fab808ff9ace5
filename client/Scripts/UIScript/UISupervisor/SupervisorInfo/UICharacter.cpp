/*
 * Fills the parts that supervisor cards share with the data of one supervisor. ShowIdentity sets
 * what doesn't depend on ownership, while ShowFigure chooses between the coloured figure with its
 * level and the black silhouette. ShowPieceProgress and ShowAsOwned take their targets as
 * arguments, so they work without a card too.
 */
#include "client/Scripts/UIScript/UISupervisor/SupervisorInfo/UICharacter.h"

#include "client/FrameWork/FrameTools/FormatText.h"
#include "client/FrameWork/UIExtension/UIUtils.h"
#include "client/Scripts/Tools/SpineTools.h"
#include "client/Scripts/UIScript/UICommon/ProgressBar.h"
#include "client/Scripts/UIScript/UISupervisor/Supervisor.h"
#include "engine/scene/Type.h"

COMPONENT(UICharacter, engine::Component, FIELD(spvsrName), FIELD(silhouette), FIELD(spineRoot),
          FIELD(spineSkeletonGraphic), FIELD(lv), FIELD(level), FIELD(pieceImage), FIELD(numProgress),
          FIELD(picProgress), FIELD(rank), OPTIONAL_FIELD(backdrop), FIELD(rankColors))

void ShowAsOwned(engine::Figure& figure, bool isOwned) {
  figure.SetColor(isOwned ? engine::Color{1, 1, 1, 1} : engine::Color{0, 0, 0, 1});
  figure.startLoop = isOwned;
  figure.timeScale = isOwned ? 1 : 0;
}

void ShowPieceProgress(const Supervisor& supervisor, engine::Label& count, engine::Image& bar,
                       const std::string& textAtTop) {
  // A PieceNum of -1 marks the top level, so it must not reach the bar as a count.
  if (supervisor.PieceNum != -1) return ShowProgressBar(count, bar, supervisor.PieceNum, supervisor.PieceMax);
  count.SetText(textAtTop);
  bar.SetFillAmount(1);
}

void UICharacter::ShowIdentity(const Supervisor& supervisor) {
  spvsrID = supervisor.ID;
  spvsrName->SetText(supervisor.Name);
  UIUtils::ChangeSpriteToImage(pieceImage, supervisor.PieceSprite);
  rank->SetSprite(supervisor.rankImage);
  // Sequence 1 takes colour 0. A sequence of 0 wraps round to a huge index, fails the size test
  // and leaves the backdrop as it is.
  const auto tint = static_cast<size_t>(supervisor.RankSequence) - 1;
  if (backdrop && tint < rankColors.size()) backdrop->SetColor(rankColors[tint]);
}

void UICharacter::ShowFigure(const Supervisor& supervisor) {
  // The copy comes first, so that ownership has the last word on the figure's colour and speed.
  SpineTools::CopySkeletonGraphic(*spineSkeletonGraphic, *supervisor.aniPrefab->GetInChildren<engine::Figure>());
  UnlockJudgment(supervisor.Owned());
  silhouette->node->SetActive(!supervisor.Owned());
  lv->SetActive(supervisor.Owned());
  level->SetText(ToText(supervisor.Level));
}
