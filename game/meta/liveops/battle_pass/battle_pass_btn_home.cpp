// What the battle pass's button on the fleet's hub shows: "liveops/battle_pass/home_face".
#include "engine/ui/frame.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/widgets.h"

namespace game::liveops {
using engine::Wording;

// Paints the battle pass button from the manager's shared state. UpdateActive sets the paid or
// free look at once, while level, season, points and the next reward wait for Refresh at the end
// of the frame. Two manager events, added at creation, start these two paths, and enabling the
// object starts both. A handler for the hub's Created moment clones the button's template into its
// place.
class BattlePassBtnHome : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Image>> imgs,
      imgAlphaLess;  // in the pass's color; the latter half transparent

  void Created() override {
    BattlePassManager::ABP().Add(this, &BattlePassBtnHome::UpdateActive);
    BattlePassManager::UpdateUI().Add(this, &BattlePassBtnHome::UpdateUI);
  }
  void Enabled() override { UpdateActive(), UpdateUI(); }

  void UpdateActive() {
    const bool isPaid = BattlePassManager::Now().isPaid;
    const kit::View parts(object);
    const std::string look = isPaid ? "paid" : "free";
    parts.SetPicture("Wings", "passes/wings_" + look);
    parts.SetPicture("Hexagon", "passes/hexagon_" + look);
    parts.SetPicture("Points/Filling", isPaid ? "ui/bar_yellow" : "ui/bar_blue");
    parts.SetText("Kind", engine::Wording::Key(isPaid ? "fleet-pass" : "pass-free"));

    engine::Color color = engine::Palette::Of(isPaid ? "coin" : "accent");
    for (const char* label : {"Kind", "Next"}) parts.Get<engine::Label>(label).color = color;
    for (const auto& image : imgs) image->color = color;
    // The color has been applied with its own alpha by now. From here the variable carries half
    // alpha, so these images have to come last.
    color.a = 0.5f;
    for (const auto& image : imgAlphaLess) image->color = color;
  }

  void UpdateUI() {
    // A change told while the button is inactive starts nothing here; Enabled catches up with it.
    if (object->IsActive()) Run(Refresh());
  }

 private:
  engine::Routine Refresh() {
    using namespace BattlePassManager;
    co_await engine::EndOfFrame();
    UpdateActive();  // a read may have brought the premium pass, or a new season
    const State& pass = Now();
    const kit::View parts(object);
    parts.SetText("Level", Wording::Key("home-level", pass.level));
    parts.SetText("Season", Wording::Key("pass-season", pass.season));
    // The cast keeps the fraction, and the cap stops the bar at full: points of twice MaxBpExp
    // give 2, cut to 1.
    parts.Get<kit::ProgressBar>("Points").SetShare(std::min(1.f, static_cast<float>(pass.point) / MaxBpExp));
    // The last level has no level + 1 to look up, so label and icon are hidden there. Level 0
    // already shows the reward of level 1.
    const bool hasNext = pass.level >= 0 && pass.level < Levels();
    parts.Show("Next", hasNext);
    parts.Show("Reward", hasNext);
    if (hasNext) {
      parts.Get<engine::Image>("Reward").picture =
          rewards::IconOf(RewardOf(pass.level + 1, pass.isPaid ? Track::Paid : Track::Free).rewardItem);
    }
  }
};
DESCRIBE(BattlePassBtnHome, imgs, imgAlphaLess, UpdateActive, UpdateUI);

namespace {
const home::AtMoment passFaceAtHome(home::Moment::Created, [](home::Hub& hub) {
  Clone(*engine::TemplateRef("liveops/battle_pass/home_face"),
        {.parent = &kit::View(hub.Owner().object).Find("Safe/BattlePass/Face")});
});
}  // namespace

}  // namespace game::liveops
