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

class BossPackUI : public engine::Component {
 public:
  std::vector<engine::PictureRef> sprBoss, sprX;  // by pack; the second lies beside the boss
  engine::Ref<engine::Image> imgBoss, imgX;
  engine::Ref<engine::SceneObject> gobPack;

  void ShowPack(int chapter, int part) {
    gobPack->SetActive(false);
    if (!Login::Get().IsOnline()) return;
    const int page = progress::MapPage{chapter, part}.Slide();
    for (const auto [pack, level] : shop::kZarnPacks) {
      const bool isOnPage = (level - 1) / progress::kLevelsOnPage == page;
      if (isOnPage && shop::InappPackReqManager::Instance()->isZarnPackActive(pack) &&
          progress::LevelDataRuntime::GetLevelPassNormal() >= level)
        return Present(pack);
    }
  }

  void BuyPack() {
    if (!Login::Get().IsOnline()) return LightweightLoginProcess::ClickBtnRequireLoginHandle();
    CanvasPopup::instance()->Show("ShowDialogZarnPackInHome", shop::OfferChoice{shopID});
  }

  void Created() override {
    shop::InAppManager::Events().handleBuyPack.Add(this, &BossPackUI::BuyDone);
    map = object->GetAbove<ChapterUI>();
    if (map) map->OnChangeChapterIndex.Add(this, &BossPackUI::ShowPack);
  }
  void Enabled() override {
    bossLevel = 0;
    if (map && map->lastChapterData) ShowPack(map->Page().chapter, map->Page().part);
  }
  void Update() override {
    const int selected = progress::BossModeManager::Selected().CurrentBossLevelIndex;
    if (map || std::exchange(bossLevel, selected) == selected) return;
    search.Stop();
    search = Run(ShowPackBossMode());
  }

 private:
  // It does not ask whether the pack is still on offer.
  engine::Routine ShowPackBossMode() {
    gobPack->SetActive(false);
    if (!Login::Get().IsOnline()) co_return;
    co_await engine::RealSeconds(0.5f);
    const auto found = std::ranges::find(shop::kZarnPacks, bossLevel, &shop::ZarnPack::level);
    if (found != std::end(shop::kZarnPacks)) Present(found->shopID);
  }

  void Present(shop::ShopID pack) {
    shopID = pack;
    const int packIndex = shop::ZarnIndexOf(pack);
    imgBoss->picture = sprBoss.at(packIndex);
    imgX->picture = sprX.at(packIndex);
    kit::View(gobPack.Get()).SetText("Name", VelmUtil::GetPackNameByIndex(packIndex));
    gobPack->SetActive(true);
  }

  void BuyDone(shop::ShopID sku) {
    if (sku == shopID) gobPack->SetActive(false);
  }

  engine::Ref<ChapterUI> map;  // none in the boss mode
  shop::ShopID shopID = shop::ShopID::None;
  int bossLevel = 0;  // that the boss mode's search was made for
  engine::RunningRoutine search;
};
DESCRIBE(BossPackUI, sprBoss, sprX, imgBoss, imgX, gobPack, BuyPack);

}  // namespace game::campaign
