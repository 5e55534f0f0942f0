// The small panel that advertises a boss's pack, "offers/boss_pack". The map and the boss mode each have one.
#include "game/core/time/time_texts.h"
#include "game/meta/campaign/map/chapter_ui.h"
#include "game/net/login/login.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/state/shop/store/in_app_manager.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::campaign {

struct BossPackConfig {
  int level = 0;  // its boss, who must have been beaten
  int chapter = 0, part = 0;
  shop::ShopID shopID = shop::ShopID::None;
  engine::PictureRef sprBoss, sprX;  // the second lies beside the boss
};
DESCRIBE(BossPackConfig, level, chapter, part, shopID, sprBoss, sprX);

class BossPackUI : public engine::Component {
 public:
  std::vector<BossPackConfig> bossPackConfigs;  // in the order of shop::kZarnPacks
  engine::Ref<engine::Image> imgBoss, imgX;
  engine::Ref<engine::SceneObject> gobPack;

  void ShowPack(int chapter, int part) {
    gobPack->SetActive(false);
    if (!Login::Get().IsOnline()) return;
    for (int index = 0; const BossPackConfig& config : bossPackConfigs) {
      *searchedPack = config.shopID;
      if (config.chapter == chapter && config.part == part &&
          shop::InappPackReqManager::Instance()->isZarnPackActive(config.shopID) &&
          progress::LevelDataRuntime::GetLevelPassNormal() >= config.level)
        return Present(index);
      ++index;
    }
  }

  // Shows the pack of the boss that is selected in the boss mode, also if it is no longer on offer.
  void ShowPackBossMode() {
    search.Stop();
    search = Run(SearchBossMode());
  }

  void BuyDone(shop::ShopID sku) {
    if (sku == *searchedPack) gobPack->SetActive(false);
  }

  void BuyPack() {
    if (!RequireOnline()) return;
    CanvasPopup::instance()->Show("ShowDialogZarnPackInHome",
                                  shop::OfferChoice{bossPackConfigs.at(packIndex).shopID});
  }

  void Created() override {
    shop::InAppManager::Events().handleBuyPack.Add(this, &BossPackUI::BuyDone);
    map = object->GetAbove<ChapterUI>();
    if (map) map->onBossPlaced.Add(this, &BossPackUI::ShowPack);
  }
  void Enabled() override {
    bossLevel = 0;
    if (map && map->lastChapterData) ShowPack(map->Page().chapter, map->Page().part);
  }
  void Update() override {
    const int selected = progress::BossModeManager::Selected().CurrentBossLevelIndex;
    if (!map && std::exchange(bossLevel, selected) != selected) ShowPackBossMode();
  }

 private:
  engine::Routine SearchBossMode() {
    gobPack->SetActive(false);
    if (!Login::Get().IsOnline()) co_return;
    co_await engine::RealSeconds(0.5f);
    const int selected = progress::BossModeManager::Selected().CurrentBossLevelIndex;
    const auto found = std::ranges::find(shop::kZarnPacks, selected, &shop::ZarnPack::level);
    if (found != std::end(shop::kZarnPacks)) Present(static_cast<int>(found - shop::kZarnPacks));
  }

  void Present(int index) {
    packIndex = index;
    imgBoss->picture = bossPackConfigs.at(index).sprBoss;
    imgX->picture = bossPackConfigs[index].sprX;
    kit::View(gobPack.Get()).SetText("Name", VelmUtil::GetPackNameByIndex(index));
    gobPack->SetActive(true);
  }

  // The pack that ShowPack looked at last, which BuyDone hides once it is bought. The boss mode's panel does
  // not set it, so it may go on showing a pack that was bought.
  static inline engine::Scoped<shop::ShopID> searchedPack{engine::Scope::Account};

  engine::Ref<ChapterUI> map;  // none in the boss mode
  int packIndex = 0;           // the pack on show
  int bossLevel = 0;           // the boss mode's choice at the last tick; 0 before the first
  engine::RunningRoutine search;
};
DESCRIBE(BossPackUI, bossPackConfigs, imgBoss, imgX, gobPack, BuyPack, ShowPackBossMode);

}  // namespace game::campaign
