// The arena's lobby, the scene "PvP_Room": the player's rank, the modes and the daily rewards. It also leads
// into a match: it takes up an invitation, shows the finding overlay and enters the battle.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/base_popup.h"

namespace game::pvp {

class PvPRoomUI : public OSingeton<PvPRoomUI> {
 public:
  enum class Tabs { OneVsOne, Private };

  // For the scene's own use; the lobby neither reads nor changes them.
  std::vector<Ref<engine::SceneObject>> ships;
  Tabs tabCurrent = Tabs::OneVsOne;
  bool isLeftRoom = false;

  std::vector<Ref<engine::FadeGroup>> tabs;  // the battle's, then the daily rewards'
  engine::Event<> onRewardClaim;

  void ShowTab(int index);
  void ShowRankingPopUp();
  void ShowModes(bool on);
  void BackHome();
  void UpdateNotiDailyArena();

  void SetupProfile();
  void ResetProfile();  // runs the points down to the new season's

  void SetLFakeLoading(bool show);  // the finding overlay
  void OnEnterFinding() { SetLFakeLoading(true); }
  void ShowUIInfoUser();  // enters the battle

  void Created() override;
  void Start() override;
  void Destroyed() override;

 private:
  kit::View Profile() const { return &kit::View(object).Find("Profile"); }
  engine::Routine Open();
  engine::Routine ShowEachSeasonsEnd();
  engine::Routine OpenSeasonPass();
  engine::Routine SetupRanking();

  void AcceptInvitation() { Run(JoinInvitingRoom()); }
  engine::Routine JoinInvitingRoom();

  int pointsShown = 0;
  bool isMatching = false;  // the finding overlay is open, or about to be
  Ref<BasePopupUI> finding;
};

}  // namespace game::pvp
