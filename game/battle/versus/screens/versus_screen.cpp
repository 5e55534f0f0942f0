// The two players face each other from a match's countdown until its start, while the battle loads behind
// them. Only the match closes it: assets/templates/popups/pvpDetailWaiting.json.
#include "engine/skeleton/skeleton.h"
#include "engine/tween/tween.h"
#include "engine/ui/arrangers.h"
#include "engine/ui/image.h"
#include "game/app/menu_hub.h"
#include "game/battle/versus/screens/player_card.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/pvp/match/pvp_config.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/base_popup.h"

namespace game::versus {

using engine::Ease;
using engine::Routine;
using engine::Seconds;
using engine::Tween;

// Opened places both sides at their starting points and starts Enter, which slides them in and
// fills the bar to one half. The opponent's side is filled separately by SetupEnemy, whenever the
// data is there. ClosePopup starts Exit, which fills the rest of the bar, moves the sides apart
// and only then closes the popup.
class PvPDetailPlayerWaiting : public BasePopupUI {
 public:
  // The whole sides. Each has a "Center" with its "Player", and "Ship1" to "Ship3".
  Ref<Frame> enemy, me;
  // Anchored y at which each side comes to rest after Enter.
  float allRectMeDestination = -1080, allRectEnemyDestination = -360;
  Ref<SceneObject> slider;  // it only pretends to load
  Ref<FadeGroup> vs;
  Ref<engine::Row> horizonLayout;
  std::vector<Ref<FadeGroup>> toHide, toShow;  // once the opponent is known

  void Opened() override {
    pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
    // The groups in toHide are what the player sees while waiting, so they are shown first;
    // SetupEnemy swaps the two lists.
    ShowGroups(toHide, toShow);
    // Both tokens are held until Exit has finished or the popup is disabled, so neither clicks nor
    // the back button get through during the animations.
    noClicks = PreventClick().Ask();
    noBack = BackSystem::Instance()->lock.Ask();
    me->SetAnchoredPosition({0, -kAway});
    enemy->SetAnchoredPosition({0, kAway});
    Filling().SetFilled(0);
    slider->SetActive(false);
    UIExtension::HideImmedialyCanvas(vs.Get());
    Run(Enter());
    me->object->GetBelow<PlayerCard>(true)->ShowOwn();
    ShowShips(me->object, config.pvpShipUsings);
    // The opponent may be known before the popup opens. The listener is added only when that is
    // not so, and Disabled removes it.
    if (config.GetOtherUserData()) return ShowDetailEnemyListener();
    config.loadEnemyDataComplete.Add(this, &PvPDetailPlayerWaiting::ShowDetailEnemyListener);
  }

  // Closing takes time, so a second call while Exit runs is ignored; otherwise two exits would
  // move the sides twice.
  void ClosePopup() override {
    if (IsOpen() && !exit.Running()) exit = Run(Exit());
  }

  void TweenFakeLoading() {
    slider->SetActive(true);
    // Enter may get here after Exit has begun. A new tween to one half would then compete with the
    // one that fills the bar.
    if (!exit.Running()) halfWay = Tween(Filling()).To(&engine::Image::filled, 0.5f, 1);
  }

  void ShowDetailEnemyListener() { Run(SetupEnemy()); }

  Routine SetupEnemy() {
    const pvp::KtPvPConfig& config = *pvp::KtPvPConfig::Instance();
    // Opponent data can exist before all of it is ready. The ship list is dereferenced below, so
    // the wait has to come first.
    co_await engine::Until([&] { return config.GetDataReady(); });
    ShowGroups(toShow, toHide);
    enemy->object->GetBelow<PlayerCard>(true)->ShowOpponent();
    ShowShips(enemy->object, *config.GetFirstListShipOtherUser());
  }

  // Ends the first tween so that two do not write the same fill. The half second of delay and the
  // half second of filling make Exit wait about one second here.
  RunningTween FinishFakeLoading() {
    halfWay.End();
    return Tween(Filling()).To(&engine::Image::filled, 1.f, 0.5f).Delay(0.5f);
  }

  void Disabled() override {
    noClicks.End(), noBack.End();
    // The config is left alone while the object world is closing down.
    if (!engine::Objects().Closing()) pvp::KtPvPConfig::Instance()->loadEnemyDataComplete.RemoveOwner(this);
    BasePopupUI::Disabled();
  }

 private:
  static constexpr float kAway = 1000;

  // Looked up by name on each call, so it needs a slider with a "Fill" image below it.
  engine::Image& Filling() const { return kit::View(slider.Get()).Get<engine::Image>("Fill"); }

  static void ShowGroups(const std::vector<Ref<FadeGroup>>& shown,
                         const std::vector<Ref<FadeGroup>>& hidden) {
    for (const Ref<FadeGroup>& group : shown) UIExtension::ShowCanvas(group.Get());
    for (const Ref<FadeGroup>& group : hidden) UIExtension::HideCanvas(group.Get());
  }

  static void ShowShips(kit::View side, const pvp::Lineup& lineup) {
    for (int slot = 0; slot < pvp::kLineupSize; ++slot) {
      // Slots count from 0 and the names from 1: slot 0 is "Ship1".
      engine::Skeleton& ship = side.Get<engine::Skeleton>("Ship" + std::to_string(slot + 1));
      VelmOther::GetShipSkeletonData(lineup[slot].Index(), ship);
      ship.Play("idle", {.loop = true});
    }
  }

  // The two slides are not awaited themselves; the wait below has their length, so the "vs" group
  // appears as they arrive.
  Routine Enter() {
    Tween(me).To(engine::kAnchoredY, allRectMeDestination, 0.5f).Ease(Ease::Linear);
    Tween(enemy).To(engine::kAnchoredY, allRectEnemyDestination, 0.5f).Ease(Ease::Linear);
    co_await Seconds(0.5f);
    UIExtension::PushIn(*vs);
    TweenFakeLoading();
    horizonLayout->SetEnabled(true);
  }

  Routine Exit() {
    co_await FinishFakeLoading();
    // The sign sends the sides in opposite directions. With the default destinations, me goes from
    // -1080 to -2080 and enemy from -360 to 640, after each "Center" has moved 250 the same way.
    const std::array sides{std::pair(me, -1.f), std::pair(enemy, 1.f)};
    for (const auto& [side, way] : sides)
      Tween(kit::View(side->object).Get<Frame>("Center")).By(engine::kAnchoredY, way * 250, 0.25f);
    co_await Seconds(0.25f);
    for (const auto& [side, way] : sides)
      Tween(side).By(engine::kAnchoredY, way * kAway, 0.25f).Ease(Ease::InOutBack);
    co_await Seconds(0.25f);
    // The base method is named explicitly, since the override would see Exit still running and do
    // nothing.
    BasePopupUI::ClosePopup();
    noClicks.End(), noBack.End();
  }

  engine::Token noClicks, noBack;
  engine::RunningRoutine exit;
  RunningTween halfWay;
};
DESCRIBE(PvPDetailPlayerWaiting, enemy, me, allRectMeDestination, allRectEnemyDestination, slider, vs,
         horizonLayout, toHide, toShow, ShowDetailEnemyListener, TweenFakeLoading);

}  // namespace game::versus
