/*
 * Runs the lobby from its first request for season data to the battle. Start fills the profile and
 * subscribes to the season's and the match's events, while coroutines wait for the daily and the
 * ranking data and fill in what depends on them. The way into a match goes through isMatching:
 * SetLFakeLoading sets it and opens the finding overlay, and a refused join or a closed overlay
 * clears it. Since that overlay appears later than it is asked for, each step after a wait has to
 * look at the flag again.
 */
#include "game/pvp/lobby/pvp_room_ui.h"

#include "game/app/loading.h"
#include "game/core/ui/ui_extension.h"
#include "game/data/account/account_information.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/player_level.h"
#include "game/state/pvp/match/match_scene.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/social/avatars.h"
#include "game/state/social/chat/player_texts.h"
#include "game/state/social/flags.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::pvp {

void PvPRoomUI::Created() {
  OSingeton::Created();
  kit::DownloadAssetDependencyManager::Instance()->LoadPvPAssetGame();

  // LoadScenePvPRoom holds the loading screen and has asked already; every other way in has not.
  if (!WaitScene::Instance()->IsHoldingShowLoading) {
    PvPManager::Get().ClearCache();
    PvPManager::Get().Fetch();
  }
}

void PvPRoomUI::Start() {
  SetupProfile();
  PvPManager::Get().resetSeasonEvent.Add(this, &PvPRoomUI::ResetProfile);
  Run(Open());

  // The lineup popup takes it too, but an invited player joins without ever opening that popup.
  KtPvPConfig::Instance()->TakeStoredLineup();
  KtPvPConfig::Instance()->invited.Add(this, &PvPRoomUI::AcceptInvitation);
  MatchNews().findingBegan.Add(this, &PvPRoomUI::OnEnterFinding);
  MatchNews().joinRefused.Add(this, [this] { SetLFakeLoading(false); });
  MatchNews().countdownBegan.Add(this, &PvPRoomUI::ShowUIInfoUser);
  // An invitation may have come before the listener above was added, so the lobby looks for one
  // itself. If there is none, JoinInvitingRoom returns at once.
  After(0.25f, &PvPRoomUI::AcceptInvitation);
  // Whoever closes the dialog that joins gives it up. What closes over it, such as a note, means nothing.
  BackSystem::Instance()->onHandleClosePopup.Add(this, [] {
    if (PvPWSExtension::State().joining && BackSystem::Instance()->isBackSystemFree())
      PvPWSExtension::LeftRoomPvP();
  });
}

void PvPRoomUI::Destroyed() {
  OSingeton::Destroyed();
  // A private choice does not outlive the lobby; the next visit starts in public mode.
  KtPvPConfig::Instance()->modeCurrent = PvPSelectMode::Public;
  PvPManager::Get().ClearCache();
}

void PvPRoomUI::BackHome() { WaitScene::Instance()->LoadScene(SceneName::Home); }

// --- Tabs and the season pass ---

engine::Routine PvPRoomUI::Open() {
  co_await PvPManager::WaitGetDailyDataSuccess();
  onRewardClaim.Add(this, &PvPRoomUI::UpdateNotiDailyArena);
  PvPManager::Get().dayTold.Add(this, &PvPRoomUI::UpdateNotiDailyArena);
  // The answer awaited above may have come before the listeners were added, so the badge is set
  // once by hand.
  UpdateNotiDailyArena();
  co_await kit::ShowArrivals();
  // Started on its own because its loop does not end; awaiting it would keep the line below from
  // ever running. It begins after the first arrivals, so the pass does not open over them.
  Run(ShowEachSeasonsEnd());
  co_await kit::KeepShowingArrivals();
}

// The season may also end while the lobby is open.
engine::Routine PvPRoomUI::ShowEachSeasonsEnd() {
  const auto isUnclaimed = [] {
    const PvPManager& season = PvPManager::Get();
    return season.GetRankingDataSuccess() && season.CheckSeasonEnd() && !season.CheckClaimedAll();
  };
  for (;;) {
    co_await engine::Until([=] { return isUnclaimed() && kit::IsMenuFree(); });
    co_await OpenSeasonPass();
    // Without this wait the loop would open the pass again as soon as the menu is free, and a
    // player who closes it unclaimed could not get away from it. Once all is claimed or a new
    // season runs, the loop is ready for the next end.
    co_await engine::Until([=] { return !isUnclaimed(); });
  }
}

void PvPRoomUI::UpdateNotiDailyArena() {
  kit::View(object).Get<kit::Badge>("DailyTab/Badge").Show(PvPManager::Get().HasDailyRewardWaiting());
}

void PvPRoomUI::ShowTab(int index) {
  // An index outside the list hides every tab.
  for (int i = 0; i < std::ssize(tabs); ++i) tabs[i]->Show(i == index);
}

void PvPRoomUI::ShowModes(bool on) { kit::View(object).Get<engine::FadeGroup>("Modes").Show(on); }

void PvPRoomUI::ShowRankingPopUp() { Run(OpenSeasonPass()); }

engine::Routine PvPRoomUI::OpenSeasonPass() {
  // Both tokens live as long as this coroutine, so the waiting sign and the block on clicks also
  // cover the time until the ranking data arrives.
  const engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  const engine::Token clicksOff = PreventClick().Ask();
  co_await PvPManager::WaitGetRankingDataSuccess();
  co_await CanvasPopup::instance()->Show("ShowPvpSeason");
}

// --- The profile ---

void PvPRoomUI::SetupProfile() {
  const kit::View profile = Profile();
  UIExtension::HideImmedialyCanvas(&profile.Get<engine::FadeGroup>());  // until the rank is known
  profile.Get<engine::Image>("Avatar").picture = social::AvatarManager::GetAvatarCurrent();
  profile.Get<engine::Image>("Flag").picture =
      social::FlagManager::GetCountryFlag(AccountInfomation::Country());
  profile.SetText("Level",
                  engine::Wording::Key("home-level", progress::PlayerLevelAndExpManager::GetCurrentLevel()));
  const std::string name = social::CleanText(AccountInfomation::Username());
  if (!name.empty()) profile.SetText("Name", name);  // there is none before the first login
  Run(SetupRanking());
}

engine::Routine PvPRoomUI::SetupRanking() {
  co_await PvPManager::WaitGetRankingDataSuccess();
  const int rank = PvPManager::Get().RankShown(), points = PvPManager::Get().PointsShown();
  // The next rank is capped at the last one, which keeps the index within the table. At the top
  // both values are therefore equal, and the bar counts as full instead of dividing by zero. If
  // the two ranks needed 100 and 300 points, 150 points would read 150/300 and fill (150 - 100) /
  // 200, a quarter of the bar.
  const int from = ArenaRankPointRequired[rank],
            next = ArenaRankPointRequired[std::min(rank + 1, kRanks - 1)];
  Profile().SetPicture("Badge", GetRankBadge(rank));
  kit::ProgressBar& bar = Profile().Get<kit::ProgressBar>("Bar");
  bar.text->SetText(engine::Format("{0:N0}/{1:N0}", points, next));
  bar.SetShare(next > from ? static_cast<float>(points - from) / (next - from) : 1);
  pointsShown = points;
  UIExtension::ShowCanvas(&Profile().Get<engine::FadeGroup>(), 0.2f);
}

void PvPRoomUI::ResetProfile() {
  constexpr float kSeconds = 1.5f;
  Profile().SetPicture("Badge", GetRankBadge(0));
  // A pointer, since the callbacks below copy it and run long after this method has returned.
  kit::ProgressBar* bar = &Profile().Get<kit::ProgressBar>("Bar");
  engine::Tween(bar).Roll(bar->Share(), 0, kSeconds, &kit::ProgressBar::SetShare);
  engine::Tween(bar)
      .Roll(std::exchange(pointsShown, 0), 0, kSeconds,
            [bar](int points) { bar->text->SetText(engine::Format("{0:N0}", points)); })
      .OnEnd(this, [bar] {
        bar->text->SetText(
            engine::Format("{0:N0}/{1:N0}", PvPManager::Get().totalPoint, ArenaRankPointRequired[1]));
      });
}

// --- Into a match ---

engine::Routine PvPRoomUI::JoinInvitingRoom() {
  KtPvPConfig& match = *KtPvPConfig::Instance();
  if (!match.instanceShowFinding) co_return;
  // Copied before the reset and used after the wait, when the config may already hold another
  // room.
  const std::string room = match.roomID;
  match.ResetJumpFindingPlayer();
  OnEnterFinding();
  // The season may be over. Who cancels meanwhile may soon be looking for another room.
  co_await engine::Until([this] {
    // A cancel, the ranking data or a lost connection ends the wait; without the last one an
    // offline player would be stuck under the overlay.
    return !isMatching || PvPManager::Get().GetRankingDataSuccess() || !Login::Get().IsOnline();
  });
  if (!isMatching) co_return;
  RequireOnline() ? PvPWSExtension::JoinPrivateRoomPvP(room) : SetLFakeLoading(false);
}

void PvPRoomUI::SetLFakeLoading(bool show) {
  // A call that changes nothing stops here, so findingBegan after JoinInvitingRoom's own call does
  // not open a second overlay.
  if (std::exchange(isMatching, show) == show) return;
  if (!show) {
    if (finding) finding->ClosePopup();
    return;
  }
  const auto shown = [this](BasePopupUI* overlay) {
    finding = overlay;
    if (!isMatching) return overlay->ClosePopup();  // the join was refused meanwhile
    // The room's id may have been known before the overlay listened for it, so it is announced
    // again.
    KtPvPConfig::Instance()->updateIDRoom.Raise();
  };
  CanvasPopup::instance()->Show("ShowPvpFinding",
                                {.shown = {this, shown}, .closed = {this, [this] { isMatching = false; }}});
}

void PvPRoomUI::ShowUIInfoUser() {
  KtPvPConfig::Instance()->ShowPvPDetail();
  LoadMatchScene();
}

DESCRIBE(PvPRoomUI, ships, tabs, ShowTab, ShowRankingPopUp, BackHome);

}  // namespace game::pvp
