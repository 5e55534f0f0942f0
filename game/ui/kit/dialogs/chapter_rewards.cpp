// The chapter mode's reward dialogs: for reward lines, for a new adventure level, and for gifts.
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/gear/gear_catalog.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/ships/materials.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/dialogs/queued_dialog.h"
#include "game/ui/kit/dialogs/reward_layouts.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game::kit {

namespace {
// Each kind once, where it first stood, with the sum of its counts.
template <class Line>
std::vector<Line> AddedUp(const std::vector<Line>& lines, auto kindOf) {
  std::vector<Line> totals;
  for (const Line& line : lines) {
    const auto same = std::ranges::find(totals, line.*kindOf, kindOf);
    same == totals.end() ? totals.push_back(line) : void(same->num += line.num);
  }
  return totals;
}

std::vector<rewards::GiftData> AddedUp(const std::vector<rewards::GiftData>& gifts) {
  std::vector<rewards::GiftData> totals;
  for (const rewards::GiftData& gift : gifts) {
    const rewards::SO_ItemInfo* kind = ships::BrinCAMManager::GetItemInfo(gift);
    const auto same = std::ranges::find(totals, kind, &ships::BrinCAMManager::GetItemInfo);
    if (!kind || same == totals.end()) {
      totals.push_back(gift);
    } else {
      same->currencyNum += gift.currencyNum;
      same->materialNum += gift.materialNum;
    }
  }
  return totals;
}
}  // namespace

// The cell of one reward line: "kit/parts/chapter_cell".
class ChapterItemRewardUI : public engine::Component {
 public:
  Ref<engine::Image> imgIcon, imgRarity, imgItemType;
  Ref<Label> labelNum;
  Ref<SceneObject> gobItemSet;

  void ShowCurrency(const UICurrencyReward& line) { ShowCounted(rewards::IconOf(line.eItemName), line.num); }
  void ShowMaterial(const UIMaterialReward& line) {
    ShowCounted(chapter::GetIconMaterials(line.eMaterialType), line.num);
  }
  void ShowItem(const UIItemReward& line) {
    imgItemType->picture = chapter::GetIconItemType(chapter::GetItemTypeFromName(line.eItemName));
    imgItemType->object->SetActive(true);
    gobItemSet->SetActive(chapter::IsSetElemental(line.eItemName));
    PopIn(chapter::GetIconItem(line.eItemName), chapter::GetBackgroundItemRarity(line.eItemRarity));
  }

 private:
  void ShowCounted(const engine::PictureRef& icon, int num) {
    labelNum->SetText(engine::Format("x{0:N0}", num));
    PopIn(icon, chapter::GetBackgroundRecipeRarity(rewards::EItemRarity::Common));
  }
  void PopIn(const engine::PictureRef& icon, const engine::PictureRef& background) {
    imgIcon->picture = icon;
    imgRarity->picture = background;
    object->SetScale(0.2f);
    engine::Tween(object).ScaleTo(1, 0.15f).Ease(engine::Ease::OutBack).InRealTime();
  }
};
DESCRIBE(ChapterItemRewardUI, imgIcon, imgRarity, imgItemType, labelNum, gobItemSet);

class ChapterDialogReward : public QueuedDialog<ChapterRewardsShown> {
 public:
  Ref<RewardRows> rows;
  engine::TemplateRef cell;
  std::string sound;

  // Until it is gone, a second press of the back key must not close what lies below.
  void ClosePopup() override {
    const bool wasOpen = IsOpen();
    QueuedDialog::ClosePopup();
    if (wasOpen && !IsOpen()) backLock = BackSystem::Instance()->lock.Ask();
  }
  void DisablePopup() override {
    DestroyCells();
    BasePopupUI::DisablePopup();
  }
  void Disabled() override {
    backLock.End();
    QueuedDialog::Disabled();
  }

 protected:
  void Show(const ChapterRewardsShown& lines) override {
    backLock.End();
    DestroyCells();
    const auto currencies = AddedUp(lines.currencies, &UICurrencyReward::eItemName);
    const auto materials = AddedUp(lines.materials, &UIMaterialReward::eMaterialType);
    rows->Prepare(currencies.size() + lines.items.size() + materials.size());
    for (const UICurrencyReward& line : currencies) AddCell().ShowCurrency(line);
    for (const UIItemReward& line : lines.items) AddCell().ShowItem(line);
    for (const UIMaterialReward& line : materials) AddCell().ShowMaterial(line);
    SoundManager::PlaySound(sound);
    OpenPopup(200, 0);
  }

 private:
  ChapterItemRewardUI& AddCell() {
    SceneObject& made = Clone(*cell, {.parent = &rows->RowOf(gobRewardTemp.size())});
    made.name = "Line" + std::to_string(gobRewardTemp.size());
    gobRewardTemp.push_back(&made);
    return *made.Get<ChapterItemRewardUI>();
  }
  void DestroyCells() {
    for (const Ref<SceneObject>& made : std::exchange(gobRewardTemp, {})) Destroy(*made);
  }

  std::vector<Ref<SceneObject>> gobRewardTemp;
  engine::Token backLock;
};
DESCRIBE(ChapterDialogReward, rows, cell, sound);

class ChapterDialogLevelReward : public ChapterDialogReward {
 public:
  Ref<Label> labelLevel, labelReachLevel;

 protected:
  void Show(const ChapterRewardsShown& lines) override {
    const int level = chapter::PlayerDataManager::Instance()->GetLevelAndExp().level;
    labelLevel->SetText(std::to_string(level));
    labelReachLevel->SetText(engine::Wording::Key("claim-level-reached", level));
    ChapterDialogReward::Show(lines);
  }
};
DESCRIBE(ChapterDialogLevelReward, labelLevel, labelReachLevel);

class BrinDialogReward : public PopUpBase, public Takes<GiftsShown> {
 public:
  Ref<RewardGrid> grid;
  std::string sound;

  void SetUp(const GiftsShown& shown) override {
    for (const rewards::GiftData& gift : AddedUp(shown.gifts))
      UIExtension::PushIn(*ItemInfoBase::Make(*grid->content, gift).Get<FadeGroup>());
    grid->Fit();
    SoundManager::PlaySound(sound);
  }
};
DESCRIBE(BrinDialogReward, grid, sound);

}  // namespace game::kit
