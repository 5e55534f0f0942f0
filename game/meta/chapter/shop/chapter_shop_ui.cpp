// The shop tab: one scrolling page of tiles, chapter/shop_tab. It shows whatever the shop grants.
#include "engine/ui/scroll_view.h"
#include "game/core/time/network_clock.h"
#include "game/meta/chapter/home/chapter_home_tab_ui.h"
#include "game/meta/chapter/shop/shop_tiles.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/shop/purchases.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

class ChapterShopUI : public engine::Component {
 public:
  Ref<engine::ScrollView> page;
  Ref<engine::Frame> rectContentPack;
  Ref<engine::SceneObject> waiting;  // stands in for the page until that is filled
  Ref<ChapterSupplyCrateUI> chapterSupplyCrateRare, chapterSupplyCrateMyth;

  void Start() override {
    ChapterVelmOther::Hubs().evtOpenTabShopByEvent.Add(
        this, [this](ShopGroup group) { Keep(OpenTabShopByTop(group)); });
    Keep(Begin());
  }

  // Fills the page, on a new day with new goods.
  void In() {
    ChapterShopManager::Instance()->Open();
    ShowUI();
  }

  // The groups' heights in the template agree with these places. The pack pushes the others down.
  engine::Routine OpenTabShopByTop(ShopGroup group) {
    constexpr std::array kPlaces{0.f, 0.f, 542.f, 1127.f, 1773.f, 2055.f};
    const auto index = static_cast<size_t>(group);
    if (index >= kPlaces.size()) co_return;
    co_await engine::Until([this] { return !waiting->IsActive(); });
    const float pack = group > ShopGroup::DailyShop && rectContentPack->On() ? rectContentPack->Height() : 0;
    const auto scroll = [page = page](float y) { page->ScrollTo({0, y}, true); };
    engine::Tween(page).Roll(page->Scrolled().y, std::min(kPlaces[index] + pack, page->Furthest().y), 0.15f,
                             scroll);
  }

 private:
  engine::Routine Begin() {
    co_await engine::Seconds(1.1f);
    In();
    waiting->SetActive(false);
    page->Get<engine::FadeGroup>()->Show(true);

    ChapterShopManager& state = *ChapterShopManager::Instance();
    state.granted.Add(this, &ChapterShopUI::ShowUI);
    state.opened.Add(this, [this](const CrateOpening& opening) { Keep(OpenBoxWithItems(opening)); });
    shop::Purchases::Instance()->initialized.Add(this, &ChapterShopUI::ShowUI);
    EquipmentManager::Instance()->evtChangeKey.Add(this, &ChapterShopUI::ShowBadge);
    TimeFromToGoogle::Instance()->dateChanged.Add(this, &ChapterShopUI::In);
  }

  void ShowUI() {
    for (ShopTile* tile : object->AllBelow<ShopTile>(true)) tile->ShowUI();
    ShowBadge();
  }
  void ShowBadge() {
    const bool somethingWaits =
        std::ranges::any_of(object->AllBelow<ShopTile>(), &ShopTile::HasSomethingFree);
    object->GetAbove<ChapterHomeTabUI>()->SetBadge(kShopTab, somethingWaits);
  }

  // The box seems to leave its tile: the tile's picture is hidden until the show covers it.
  engine::Routine OpenBoxWithItems(CrateOpening opening) {
    ShowUI();
    const Ref<engine::SceneObject> box =
        (opening.box == EItemRarity::Rare ? chapterSupplyCrateRare : chapterSupplyCrateMyth)->box;
    opening.from = box->Get<engine::Frame>()->WorldArea().Center();
    const engine::Outcome shown = CanvasPopup::instance()->Show("ShowCrateOpening", opening);
    if (!co_await shown) co_return;
    box->SetActive(false);
    co_await engine::Seconds(0.65f);
    box->SetActive(true);
  }
};
DESCRIBE(ChapterShopUI, page, rectContentPack, waiting, chapterSupplyCrateRare, chapterSupplyCrateMyth, In);

}  // namespace game::chapter
