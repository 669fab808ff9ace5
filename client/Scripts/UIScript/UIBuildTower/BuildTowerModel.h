#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/FrameWork/UIFrameWork/MVC/BaseModel.h"
#include "client/Scripts/UIScript/UIFriend/PlayerCard.h"
#include "client/Tessaly/Runtime/Core/Assets.h"

namespace engine {
class Sprite;
}
namespace QuenmarkConfig {
struct GeneralDefine;
}

enum class TowerState : int32_t {
  Normal,  // a finished floor, or a strip of the background
  None,    // a spacer above the tower
  Spine,   // the floor under construction
  Top,     // the board
  Bottom,  // the base
};

// A cell of the screen's two lists.
struct TowerData {
  std::shared_ptr<const engine::Sprite> sprite;
  TowerState towerState = TowerState::Normal;
};

struct TowerProgress {
  int32_t floor = 0;     // finished floors
  uint32_t nextNow = 0;  // builds that the next floor has had
  uint32_t nextMax = 0;  // builds that it needs
};

struct TowerFriend {
  PlayerCard player;
  TowerProgress building;
  bool buildingFlag = false;  // may still be helped today
};

// The tower on show, the player's own or a friend's, with the friends and the two red dots.
class BuildTowerModel : public BaseModel {
 public:
  static const QuenmarkConfig::GeneralDefine& Settings();

  // The tower on show. Both lists run from the ground upwards.
  int32_t tower = 0;  // its floors
  uint32_t curHelpNum = 0;
  uint32_t allHelpNum = 0;
  bool isFriend = false;
  bool isDraw = false;  // it is tall enough to be scrolled
  std::vector<TowerData> towerLst;
  std::vector<TowerData> towerBGLst;

  std::vector<TowerFriend> _cacheFriendData;
  int32_t friendIndex = 0;  // whose tower is shown
  int32_t HelpCount = 0;    // helps left today
  int32_t userID = 0;
  bool selfBuildAvailable = false;

  void Init();

  void GetFriendBuildAvailableState(bool hasFriends);  // the probe's answer

  // The own tower. The first of these opens the screen if the player has asked for it, and else renews what is open.
  void BuildTowerSelfRespond(const TowerProgress& selfBuilding, int32_t helpsLeft, bool selfBuildFlag);
  void BuildTowerRespond(const TowerProgress& selfData);

  // The friends' towers. The first of these fills the friend window if that is open, else the screen.
  void BuildTowerFriendRespond(std::vector<TowerFriend> friends);
  void SelectFriend(int32_t index);
  void HelpFriendRespond(const TowerProgress& friendData, int32_t friendID);

  void UnloadFriendAsset();

 private:
  void CheckDot();
  bool GetFriendModuleUnlock() const;
  void ShowBuildDot() const;
  void ShowHelpDot() const;
  void SetSelfTowerData(const TowerProgress& building);
  void AnnounceNewFloors() const;
  void BuildTowerFriendData();
  void SetFriendData();  // fills the friend window's list
  void ShowTower(const TowerProgress& building);
  void InitTowerData();
  void InitTowerBGData();

  bool friendBuildAvailable = false;  // there is a friend
  std::string _selfFullPath;
  std::string _helpFullPath;
  quor::Loaded<engine::Template> friendAssets;      // of the heads
  quor::Loaded<engine::Template> friendItemAssets;  // of the friend window's rows
};
