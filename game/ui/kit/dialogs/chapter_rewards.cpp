// The chapter mode's reward dialogs: the usual one, the one of a new adventure level, and the one of daily
// gifts and milestones.
#include "engine/object/game.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/gear/gear_catalog.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/ships/materials.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/kit/cells/gift_cell.h"
#include "game/ui/kit/dialogs/queued_dialog.h"
#include "game/ui/kit/dialogs/reward_layouts.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game::kit {

namespace {
// Each kind once, where it first stood, with the sum of its counts. Pieces of gear stay apart.
std::vector<rewards::GiftData> AddedUp(const std::vector<rewards::GiftData>& gifts) {
  std::vector<rewards::GiftData> totals;
  for (const rewards::GiftData& gift : gifts) {
    const rewards::SO_ItemInfo* kind = ships::BrinCAMManager::GetItemInfo(gift);
    // Gear has no kind, and a null kind would match an earlier piece of gear, which is why `kind`
    // is tested first below. Gifts of 50 and 30 of one currency become one of 80, while two equal
    // pieces of gear stay two.
    const auto same = std::ranges::find(totals, kind, &ships::BrinCAMManager::GetItemInfo);
    if (!kind || same == totals.end()) {
      totals.push_back(gift);
    } else {
      // The cell reads just one of the two counts, chosen by the gift's type; adding both saves
      // that choice here.
      same->currencyNum += gift.currencyNum;
      same->materialNum += gift.materialNum;
    }
  }
  return totals;
}
}  // namespace

// The cell of one gift: "kit/parts/chapter_cell".
class ChapterItemRewardUI : public engine::Component {
 public:
  Ref<engine::Image> imgIcon, imgRarity, imgItemType;
  Ref<Label> labelNum;
  Ref<SceneObject> gobItemSet;

  // A gift with an entry in the catalog is shown with its count, one without it as a piece of
  // gear, by name and rarity.
  void Show(const rewards::GiftData& gift) {
    const rewards::SO_ItemInfo* counted = ships::BrinCAMManager::GetItemInfo(gift);
    if (!counted) return ShowItem(gift.eItemName, gift.eItemRarity);
    const bool isCurrency = gift.giftType == rewards::GiftType::Currency;
    labelNum->SetText(engine::Format("x{0:N0}", isCurrency ? gift.currencyNum : gift.materialNum));
    PopIn(counted->icon, chapter::GetBackgroundRecipeRarity(rewards::EItemRarity::Common));
  }

 private:
  // Only gear turns on the type icon and sets the mark for sets; a counted gift leaves both as the
  // template has them.
  void ShowItem(rewards::EItemName name, rewards::EItemRarity rarity) {
    imgItemType->picture = chapter::GetIconItemType(chapter::GetItemTypeFromName(name));
    imgItemType->object->SetActive(true);
    gobItemSet->SetActive(chapter::IsSetElemental(name));
    PopIn(chapter::GetIconItem(name), chapter::GetBackgroundItemRarity(rarity));
  }
  void PopIn(const engine::PictureRef& icon, const engine::PictureRef& background) {
    imgIcon->picture = icon;
    imgRarity->picture = background;
    object->SetScale(0.2f);
    engine::Tween(object).ScaleTo(1, 0.15f).Ease(engine::Ease::OutBack).InRealTime();
  }
};
DESCRIBE(ChapterItemRewardUI, imgIcon, imgRarity, imgItemType, labelNum, gobItemSet);

class ChapterDialogReward : public QueuedDialog<GiftsShown> {
 public:
  Ref<RewardRows> rows;
  engine::TemplateRef cell;
  std::string sound;

  // Until it is gone, a second press of the back key must not close what lies below.
  void ClosePopup() override {
    // Closing may only bring up the next record of the queue, and then the dialog is still open.
    // The lock is taken only if this call has really closed it.
    const bool wasOpen = IsOpen();
    QueuedDialog::ClosePopup();
    if (wasOpen && !IsOpen()) backLock = BackSystem::Instance()->lock.Ask();
  }
  void DisablePopup() override {
    DestroyCells();
    BasePopupUI::DisablePopup();
  }
  void Disabled() override {
    // Ends the lock that ClosePopup took. Show does so too, for a dialog that opens again before
    // it was disabled.
    backLock.End();
    QueuedDialog::Disabled();
  }

 protected:
  void Show(const GiftsShown& shown) override {
    backLock.End();
    // A queued record is shown without DisablePopup in between, so the cells of the one before
    // must go here.
    DestroyCells();
    std::vector<rewards::GiftData> gifts = AddedUp(shown.gifts);
    // Stable, so gifts of one type keep the order in which they came.
    std::ranges::stable_sort(gifts, std::greater(), &rewards::GiftData::giftType);  // currencies first
    // Needs the final count, after adding up, and must come before AddCell puts the first cell
    // into a row.
    rows->Prepare(gifts.size());
    for (const rewards::GiftData& gift : gifts) AddCell().Show(gift);
    SoundManager::PlaySound(sound);
    OpenPopup(200, 0);
    // The lambda copies the gifts, because `shown` may be a local of QueuedDialog::ClosePopup that
    // is gone when it runs. It takes them as they were given, not the sums made for the cells.
    Run(StayUntilRead([gifts = shown.gifts] { chapter::Arrivals::Remove(gifts); }));
  }

 private:
  ChapterItemRewardUI& AddCell() {
    // Until the new cell is pushed, the size is its index: the first cell becomes Line0.
    SceneObject& made = Clone(*cell, {.parent = &rows->RowOf(gobRewardTemp.size())});
    made.name = "Line" + std::to_string(gobRewardTemp.size());
    gobRewardTemp.push_back(&made);
    return *made.Get<ChapterItemRewardUI>();
  }
  void DestroyCells() {
    // The member is emptied before the loop, so it holds no destroyed cells and a second call
    // finds nothing to do.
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
  void Show(const GiftsShown& shown) override {
    // Read when the record is shown, so one that had to wait in the queue tells the level of that
    // later moment.
    const int level = chapter::PlayerDataManager::Instance()->GetLevelAndExp().level;
    labelLevel->SetText(std::to_string(level));
    labelReachLevel->SetText(engine::Wording::Key("claim-level-reached", level));
    ChapterDialogReward::Show(shown);
  }
};
DESCRIBE(ChapterDialogLevelReward, labelLevel, labelReachLevel);

// Has no queue, unlike the two above: SetUp fills the grid straight away.
class BrinDialogReward : public PopUpBase, public Takes<GiftsShown> {
 public:
  Ref<RewardGrid> grid;
  std::string sound;

  void SetUp(const GiftsShown& shown) override {
    for (const rewards::GiftData& gift : AddedUp(shown.gifts))
      UIExtension::PushIn(*ItemInfoBase::Make(*grid->content, gift).Get<FadeGroup>());
    // Fit counts the children of the grid, so it has to follow the loop.
    grid->Fit();
    SoundManager::PlaySound(sound);
    Run(StayUntilRead([gifts = shown.gifts] { chapter::Arrivals::Remove(gifts); }));
  }
};
DESCRIBE(BrinDialogReward, grid, sound);

}  // namespace game::kit
