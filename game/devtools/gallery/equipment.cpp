// The pages of equipment. The first shows every wing, and every item in a rarity in which it is found.
#include "engine/skeleton/skeleton.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/meta/ships/equipment/equip_cells.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/wings.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// Shows equipment from made-up data instead of a player's own. EquipmentSheet builds its entries
// once, when it is created: each is a clone of the sample with a caption, into which a wing's
// skeleton or an item cell with its layers is put. ItemViewsPage builds nothing and fills the
// views that already stand below its object.
class EquipmentSheet : public engine::Component {
 public:
  engine::TemplateRef sample;

  void Created() override {
    for (const WingType type : engine::AllValues<WingType>()) ShowWing(*WingManager::GetWingSO(type));
    int count = 0;
    // Each type gets 17 entries: four subtypes in four rarities, and one item of the set.
    for (int t = 0; t < protocol::kItemTypes; ++t) {
      for (const int subType : {0, 1, 2, protocol::kSecondFamilySubType}) {
        // Subtype 1 is shown in rarities 1, 4, 5 and 6, subtype 2 in 2, 3, 5 and 6. The count runs
        // on across types and moves the tier after every third item: items 0 to 2 have tier 0,
        // items 3 to 5 the next, and after the last tier it begins again.
        for (const int r : {subType % 3, 3 + subType % 2, 5, 6})
          ShowItem({.sT = subType, .r = r, .t = t, .tr = count++ / 3 % protocol::kTiers});
      }
      ShowItem({.sT = protocol::kSetSubType, .r = 3, .t = t, .tr = 1});
    }
  }

 private:
  // Returns the whole entry, so that the caller can pick the part it fills: "Wing" or "Picture".
  engine::SceneObject& AddEntry(const std::string& caption) {
    engine::SceneObject& entry = Clone(*sample, {.parent = object});
    entry.FindBelow("Caption")->Get<engine::Label>()->SetText(caption);
    return entry;
  }

  void ShowWing(const WingSO& wing) {
    engine::SceneObject& shown = *AddEntry(wing.wingName).FindBelow("Wing");
    // The skeleton is set before Play, so that "idle" is looked up in this wing's own motions.
    shown.Get<engine::Skeleton>()->SetSkeleton(wing.wingSkeleton);
    shown.SetActive(true);
    shown.Get<engine::Skeleton>()->Play("idle", {.loop = true});
  }

  void ShowItem(const ItemRawData& item) {
    using namespace EquipmentDataSOProvider;
    // Subtype, rarity and type together decide the name, and with it the caption and the icon; the
    // tier only changes the frame and the tier mark.
    const ItemName name = ConvertToItemName(item.sT, item.r, item.t);
    const auto tier = static_cast<ItemTier>(item.tr);
    engine::SceneObject& cell = Clone(*engine::Config<MainItemAddressableAsset>().emptyItemGob,
                                      {.parent = AddEntry(GetItemNameStr(name)).FindBelow("Picture")});
    // The cell template has to hold an Image under each layer name that is passed here.
    const auto fill = [&](const char* layer, engine::PictureRef picture) {
      cell.FindBelow(layer)->Get<engine::Image>()->picture = picture;
    };
    fill("Background", GetRaritySprite(static_cast<ItemRarity>(item.r)));
    fill("Icon", GetIconItemByName(name));
    fill("Frame", GetFrameSprite(tier));
    fill("Tier", GetTierSprite(tier));
    fill("Type", GetItemIconTypeSprite(ConvertToItemType(item.t)));
  }
};
DESCRIBE(EquipmentSheet, sample);

// The equipment views that no control of the game leads to.
class ItemViewsPage : public engine::Component {
 public:
  void Start() override {
    const kit::View parts(object);
    // Keyed by type, so a second item of the same type would replace the first. The cannon keeps
    // the default type of ItemData.
    std::map<ItemType, ItemData> worn;
    for (const ItemData& item :
         {ItemData{.name = ItemName::ThunderCannon, .rarity = ItemRarity::Rare, .level = 12},
          ItemData{.name = ItemName::WinterWyvernChip, .type = ItemType::Chip}})
      worn[item.type] = item;
    parts.Get<EquipCellContainer>().SetByOtherDatas(worn, true);
    parts.Get<PreviewItemDetailUI>().SetInfo(ItemType::Weapon, ItemName::ChampionGun, ItemRarity::Immortal,
                                             ItemTier::TierSSS, {});
    parts.Get<EquipmentPreview>().Setup(EquipmentDataSOProvider::GetIconItemByName(ItemName::FireRocket),
                                        ItemRarity::Epic, ItemTier::TierS, 7);
    RenewSuccessTextUI& renewal = parts.Get<RenewSuccessTextUI>();
    // The view must already hold at least one element here, since front() needs one.
    renewal.elements.front()->Setup("Damage +4", "Damage +9");
    renewal.Setup(1);
  }

  void OpenFusePopup() { CanvasPopup::instance()->ShowSample("ShowFusionPopup"); }
};
DESCRIBE(ItemViewsPage, OpenFusePopup);

}  // namespace game::ships
