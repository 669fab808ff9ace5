#include "client/Scripts/Network/Request/UIHeadBook.h"

#include "client/Scripts/Network/NetWorkRespond.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookController.h"
#include "client/Scripts/UIScript/UIHeadBook/UIHeadBookView.h"
#include "protocol/achievement.pb.h"

namespace NetWorkRespond {

static void ResGetAchievementBook(const protoDef::resGetAchievementBook& answer) {
  ReceiveMsg();
  UIHeadBookController& book = UIHeadBookController::Instance();
  book.model.ResGetAchievementBook(answer);
  if (book.view) book.view->Redraw();
}

static void ResAchievementBookReward(const protoDef::resAchievementBookReward&) {
  ReceiveMsg();
  UIHeadBookController::Instance().model.ResAchievementBookReward();
}

static const Failure headBookFailure(ProtoBufType::AchievementBookReward, NetWorkRequest::RenewAchievementBook);
static const Handlers headBookHandlers{ResGetAchievementBook, ResAchievementBookReward};

}  // namespace NetWorkRespond
