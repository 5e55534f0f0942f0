// The bonus wheel after a stage: one spin for a video, the very first one for free, or none.
#include "game/meta/liveops/spin/spin_base.h"
#include "game/services/ads/ads_manager.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/liveops/spin/end_game_spin.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::liveops {

// SetUp picks and fills one wheel and opens the popup. The player then skips, spins for free or
// watches a video; both ways of spinning meet in MySpin, which turns the wheel, closes the popup
// and shows what was granted.
class SpinEndGame : public SpinBase, public Takes<SpinEndGameChoice> {
 public:
  std::vector<Ref<PrizeWheel>> spinPanels;  // by type

  void SetUp(const SpinEndGameChoice& choice) override {
    // The first time overrides the caller's choice, so the free spin is on the Normal wheel.
    type = EndGameSpin::IsFirstTime() ? SpinEndGameType::Normal : choice.type;
    const rewards::Rewards& gifts = EndGameSpin::Gifts(type);
    // Spin turns skeletalPanel, so it is pointed at the chosen wheel. spinPanels needs one entry
    // per type in the enum's order, or at() throws or finds another wheel.
    skeletalPanel = spinPanels.at(static_cast<size_t>(type));
    for (const Ref<PrizeWheel>& wheel : spinPanels) wheel->object->SetActive(wheel == skeletalPanel);
    skeletalPanel->Fill(gifts);
    OpenPopup(28, 0.5f);
  }
  void Opened() override {
    EndGameSpin::Instance() = this;
    Parts().SetText("Remaining", engine::Wording::Key("sweep-remain", SpinManager::SpinEndGameRemain()));
    Parts().Show("Watch", !EndGameSpin::IsFirstTime());
    Parts().Show("Free", EndGameSpin::IsFirstTime());
    Parts().Show("Skip", false);
    // Skipping becomes possible only two real seconds after the popup has opened.
    After(2, &SpinEndGame::ShowSkip, engine::TimeKind::Real);
  }

  void OnWatchAdSpinBtnClick() {
    using services::VideoPosOls;
    // The remaining number falls at the click, before the video has been watched.
    SpinManager::ChangeSpinEndGameRemain(-1);
    if (type == SpinEndGameType::Equipment) return;  // it has no video
    services::AdsManager::Instance()->ShowVideoAds(
        type == SpinEndGameType::Normal ? VideoPosOls::SpinEndGame : VideoPosOls::SpinEndGameTypeStone,
        {this, &SpinEndGame::FreeSpin});
  }
  void FreeSpin() { Run(MySpin()); }
  void OnSkipBtnClick() { CloseByBackSystem(); }

  engine::Routine Spin(Ref<PrizeWheel> wheel, int slot) override {
    // The token keeps going back locked during the turn. It is released when this routine ends,
    // before MySpin asks the back system to close the popup.
    const engine::Token backLock = BackSystem::Instance()->lock.Ask(this);
    co_await SpinBase::Spin(wheel, slot);
  }

 private:
  kit::View Parts() const { return object; }
  void ShowSkip() { Parts().Show("Skip", true); }

  engine::Routine MySpin() {
    // The slot and the gifts are settled before the wheel turns; the turn only shows them.
    const EndGameSpin::Result result = EndGameSpin::Spin(type);
    Parts().Show("Choices", false);
    // A slot's explanation would take the place of the wheel on the back stack.
    Parts().Get<engine::FadeGroup>("Wheels").SetInteractable(false);
    co_await Spin(skeletalPanel, result.slot);
    services::TrackingManager::Instance()->SpinSelect("SpinEndGame");
    CloseByBackSystem();
    kit::ClaimFlow::Show({.rewards = result.granted});
  }

  SpinEndGameType type = SpinEndGameType::Normal;
};
DESCRIBE(SpinEndGame, spinPanels, OnWatchAdSpinBtnClick, FreeSpin, OnSkipBtnClick);

}  // namespace game::liveops
