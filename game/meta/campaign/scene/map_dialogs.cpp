// The dialogs that the campaign's map opens by itself: late rewards, an offer that a level's first win has
// made due, the request for a rating, and then the next level.
#include "engine/file/preferences.h"
#include "game/app/game_manager.h"
#include "game/app/menu_hub.h"
#include "game/app/scene_names.h"
#include "game/meta/campaign/scene/select_scene.h"
#include "game/net/login/login.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

// Kept over all scenes.
class MapDialogs : public engine::Component {
 public:
  void Created() override {
    progress::LevelDataRuntime::eventPassLevelFirstTime().Add(this, &MapDialogs::eventPassLevelFirstTime);
    engine::Scenes& scenes = engine::App().scenes;
    // A sequence that waits or pauses must not go on to open its dialogs in the next scene.
    scenes.leaving.Add(this, [this](const std::string&) { sequence.Stop(); });
    scenes.loaded.Add(this, [this](const std::string&) {
      if (KtSceneSystem::IsScene(SceneName::NEW_SelectLevel)) sequence = Run(ShowDialogInSelectLevel());
    });
  }

 private:
  using ShopID = shop::ShopID;
  using Routine = engine::Routine;

  // Each load of the map serves one of them, in this order.
  struct Schedule {
    // Holds one pack of each kind: a later win replaces an offer that has not been shown yet. The
    // first is for packs without a ship, the second for those that sell one.
    std::optional<ShopID> zarnPack, starterPack;
    bool isScheduleShowEvent7day = false;
  };
  static Schedule& Due() {
    // Static, so the win event and the map's sequence share one record, which is scoped to the
    // account.
    static engine::Scoped<Schedule> schedule(engine::Scope::Account);
    return *schedule;
  }

  void eventPassLevelFirstTime(int level) {
    static constexpr std::pair<int, ShopID> kOffers[] = {{10, ShopID::starterpack1}, {15, ShopID::bosspack2},
                                                         {20, ShopID::starterpack2}, {30, ShopID::bosspack3},
                                                         {35, ShopID::starterpack3}, {40, ShopID::bosspack4},
                                                         {50, ShopID::bosspack5},    {60, ShopID::bosspack6}};
    if (level == 5) Due().isScheduleShowEvent7day = true;
    for (const auto& [after, pack] : kOffers) {
      if (after != level) continue;
      // A pack without a ship is due at once; one with a ship only if it can still be bought and
      // the ship is not unlocked yet.
      if (!shop::ShipSoldBy(pack))
        Due().zarnPack = pack;
      else if (IsStarterPackForSale(pack))
        Due().starterPack = pack;
    }
  }

  static bool IsStarterPackForSale(ShopID pack) {
    shop::InappPackList& packs = shop::InappPackReqManager::Instance()->inappPackData;
    const shop::InAppPackConfig* config = packs.GetPackConfig(pack);
    // Without a config the pack counts as not for sale.
    if (!config) {
      engine::LogWarning(
          "CanvasPopup  Game.LevelDataRuntime.eventPassLevelFirstTime - eventPassLevelFirstTime not avail "
          "then not connect: no pack data");
      return false;
    }
    // Needs a pack that sells a ship, since the optional is read unchecked; the caller has tested
    // that. With a limit of 1, a pack bought once is out.
    return packs.RecordOf(pack).tBT < config->timeBuyLimit &&
           ShipDataManager::GetShipUnlock(*shop::ShipSoldBy(pack)) != 1;
  }

  Routine ShowDialogInSelectLevel() {
    float delay = 0.8f;  // real seconds before the suggestion
    co_await kit::ShowArrivals(&kit::IsNothingOpen);
    const bool isOnline = Login::Get().IsOnline();
    // Offline the packs stay due for a later load of the map.
    if (isOnline && Due().zarnPack) {
      co_await Offer("ShowDialogZarnPackInHome", Due().zarnPack);
    } else if (isOnline && Due().starterPack) {
      co_await Offer("ShowDialogStarterPackInHome", Due().starterPack);
      engine::LogInfo("=====" + engine::NameOf(BottomSelectUI::Instance()->currentGroup) +
                      " after the starter pack's offer");
    } else if (!isOnline || !std::exchange(Due().isScheduleShowEvent7day, false)) {
      // Offline the flag isn't even looked at and stays as it was. Online, a flag that was set is
      // cleared and the delay stays 0.8; without one it becomes 1 second.
      delay = 1;
    }
    co_await AskForRating();
    co_await Suggest(delay);
    co_await kit::KeepShowingArrivals(&kit::IsNothingOpen);
  }

  static Routine TWaitBackSystemFree() { co_await engine::Until(&kit::IsNothingOpen); }

  static Routine Offer(const char* popup, std::optional<ShopID>& due) {
    co_await TWaitBackSystemFree();
    // Taken only after the wait, so leaving the map before that keeps the offer due. It is cleared
    // before the popup opens and is therefore shown once. It may be empty if the schedule changed
    // meanwhile.
    const std::optional<ShopID> pack = std::exchange(due, {});
    if (pack) co_await CanvasPopup::instance()->Show(popup, shop::OfferChoice{*pack});
    co_await TWaitBackSystemFree();
  }

  static Routine AskForRating() {
    constexpr int kRatedAtLevel = 6;
    co_await TWaitBackSystemFree();
    // Exactly level 6: a player already further on is not asked.
    if (progress::LevelDataRuntime::MaxLevelNormal() != kRatedAtLevel || engine::Prefs().Has("israte"))
      co_return;
    co_await CanvasPopup::instance()->Show("ShowRate");
    co_await TWaitBackSystemFree();
  }

  // For the first levels. Later the wish is left to the map, which knows the level that was won.
  static Routine Suggest(float delay) {
    const auto isDue = [] {
      return BottomSelectUI::Instance()->currentGroup == BottomSelectUI::Group::Campaign &&
             GameManager::Instance()->modePlay == GamePlayMode::Campaign &&
             VelmOther::isGetSuggessLevelCond();
    };
    // The wish is used up only if isDue() holds; on another tab it stays set.
    if (!isDue() || !std::exchange(progress::IsSuggestSelectLevel(), false)) co_return;
    co_await engine::RealSeconds(delay);
    // Asked again, as the player may have changed tabs or opened something during the delay. The
    // wish is already used up then.
    if (!isDue() || !kit::IsNothingOpen()) co_return;  // a login may have brought later levels
    CanvasPopup::instance()->Show("ShowDialogPlayCampaign",
                                  progress::LevelChoice{progress::LevelDataRuntime::MaxLevelNormal()});
  }

  engine::RunningRoutine sequence;
};
DESCRIBE(MapDialogs);

}  // namespace game::campaign
