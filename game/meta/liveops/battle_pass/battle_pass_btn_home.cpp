// What the battle pass's button on the fleet's hub shows: "liveops/battle_pass/home_face".
#include "engine/ui/frame.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/widgets.h"

namespace game::liveops {

class BattlePassBtnHome : public engine::Component {
 public:
  void Created() override {
    BattlePassManager::ABP().Add(this, &BattlePassBtnHome::UpdateUI);
    BattlePassManager::UpdateUI().Add(this, &BattlePassBtnHome::UpdateUI);
  }
  void Enabled() override { UpdateUI(); }

 private:
  void UpdateUI() {
    using namespace BattlePassManager;
    using engine::Wording;
    const State& pass = Now();
    const kit::View parts(object);
    const std::string look = pass.isPaid ? "paid" : "free";
    parts.SetPicture("Wings", "passes/wings_" + look);
    parts.SetPicture("Hexagon", "passes/hexagon_" + look);
    parts.SetPicture("Points/Filling", pass.isPaid ? "ui/bar_yellow" : "ui/bar_blue");
    parts.SetText("Kind", Wording::Key(pass.isPaid ? "fleet-pass" : "pass-free"));
    for (const char* label : {"Kind", "Next"})
      parts.Get<engine::Label>(label).color = engine::Palette::Of(pass.isPaid ? "coin" : "accent");

    parts.SetText("Level", Wording::Key("home-level", pass.level));
    parts.SetText("Season", Wording::Key("pass-season", pass.season));
    parts.Get<kit::ProgressBar>("Points").SetShare(std::min(1.f, static_cast<float>(pass.point) / MaxBpExp));
    const bool hasNext = pass.level >= 0 && pass.level < Levels();
    parts.Show("Next", hasNext);
    parts.Show("Reward", hasNext);
    if (hasNext) {
      parts.Get<engine::Image>("Reward").picture =
          rewards::IconOf(RewardOf(pass.level + 1, pass.isPaid ? Track::Paid : Track::Free).rewardItem);
    }
  }
};
DESCRIBE(BattlePassBtnHome);

namespace {
const home::AtMoment passFaceAtHome(home::Moment::Created, [](home::Hub& hub) {
  Clone(*engine::TemplateRef("liveops/battle_pass/home_face"),
        {.parent = &kit::View(hub.Owner().object).Find("Safe/BattlePass/Face")});
});
}  // namespace

}  // namespace game::liveops
