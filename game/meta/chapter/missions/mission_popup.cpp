// The window of daily and weekly missions, with the line of boxes that their points open.
#include "engine/tween/tween.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/missions/mission_manager.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// Lists the missions of one period at a time and pays out their rewards through
// ChapterMissionManager. SelectTab copies the chosen period's missions into rows, the list draws
// them through ShowRow, and a row's buttons find their mission again by its index in rows.
// Progress isn't kept here: the manager's changed event runs ReloadUI, which asks for points,
// boxes and badges anew and refreshes the list. A mission that can't be claimed yet may send the
// player to the place where it is done.
class ChapterMissionPopup : public BasePopupUI {
 public:
  void Created() override { Missions().changed.Add(this, &ChapterMissionPopup::ReloadUI); }
  void Opened() override { Parts().Get<kit::Tabs>("Tabs").Choose(0); }

  void SelectTab(int index) {
    period = static_cast<MissionPeriod>(index);
    // Must precede the list's Show, because ShowRow indexes rows and would otherwise meet the
    // missions of the former period.
    rows = Missions().GetChapterMissions(period);
    Parts().Get<kit::List>("Missions").Show(rows.size(), {this, &ChapterMissionPopup::ShowRow});
    ReloadUI();
  }

  void ReloadUI() {
    // The subscription is made once, at creation, so the event also arrives while the window is
    // closed.
    if (!IsOpen()) return;
    std::vector<kit::ChestRow::Chest> boxes;
    for (int box = 0; box < ChapterMissionManager::kBoxes; ++box)
      boxes.push_back({ChapterMissionManager::PointsForBox(box), Missions().isBoxLineRewarded(period, box)});
    Parts().Get<kit::ChestRow>("Boxes").Set(Missions().GetPoint(period), boxes);
    Parts().Get<kit::Countdown>("Left").Until(Missions().EndOf(period));
    Parts().Get<kit::List>("Missions").Refresh();
    // Both tabs get their count, so a reward that waits in the period not on view is noticed too.
    for (const MissionPeriod tab : {MissionPeriod::Daily, MissionPeriod::Weekly})
      Parts().Get<kit::Tabs>("Tabs").SetBadge(static_cast<int>(tab), Missions().CountClaimable(tab));
  }

  void ClickBox(int index) {
    if (const auto gifts = Missions().ClaimBoxLine(period, index); !gifts.empty())
      CanvasPopup::instance()->Show("ShowChapterDialogReward", kit::GiftsShown{gifts});
  }

 private:
  using State = kit::ClaimButton::State;

  static ChapterMissionManager& Missions() { return *ChapterMissionManager::Instance(); }
  kit::View Parts() const { return object; }

  void ShowRow(kit::View row, int index) {
    const ChapterMission& mission = rows[index];
    // This may be the marker kClaimed instead of an amount, so it is tested before it is used as
    // progress.
    const int progress = Missions().GetMissionNumberData(mission);
    const bool isClaimed = progress == ChapterMissionManager::kClaimed;
    const State state = isClaimed                                   ? State::Claimed
                        : Missions().CanClaim(mission)              ? State::Claim
                        : mission.missionType == MissionType::Login ? State::NotYet  // nothing leads there
                                                                    : State::Go;
    row.SetPicture({}, kit::ClaimButton::CardFor(state));
    row.SetText("Name", Missions().GetMissionDesc(mission.missionType, mission.target));
    row.SetText("Points", std::to_string(mission.poin));
    kit::ProgressBar& bar = row.Get<kit::ProgressBar>("Bar");
    // Read before Set moves the bar, so that the tween can start from the old share. Progress that
    // goes from 3 to 5 of 10 rolls from 0.3 to 0.5.
    const float before = bar.Share();
    bar.Set(isClaimed ? mission.target : progress, mission.target);
    engine::Tween(bar).Roll(before, bar.Share(), 0.2f, &kit::ProgressBar::SetShare).InRealTime();
    row.Get<kit::ClaimButton>("Action").Set(state);
    row.OnClick("Claim", {this, [this, index] { Claim(index); }});
    row.OnClick("Go", {this, [this, index] { GoWhereItIsDone(rows[index].missionType); }});
  }

  void Claim(int index) {
    SoundManager::PlaySound("gem");
    Missions().Claim(rows[index]);
  }

  static void GoWhereItIsDone(MissionType type) {
    if (type == MissionType::Login) return;
    // Comes before the energy dialog is shown, or that would be closed along with the rest.
    BackSystem::Instance()->CloseAllPopup();
    ChapterVelmOther& hubs = ChapterVelmOther::Hubs();
    const auto openShop = [&](ShopGroup group) {
      hubs.evtOpenTabByEvent.Raise(kShopTab);
      hubs.evtOpenTabShopByEvent.Raise(group);
    };
    switch (type) {
      case MissionType::BuyItemDailyShop:
        return openShop(ShopGroup::DailyShop);
      case MissionType::OpenChest:
        return openShop(ShopGroup::SupplyBox);
      case MissionType::Purchase:
        return openShop(ShopGroup::Gem);
      case MissionType::EnhanceItem:
      case MissionType::MergeItem:
        return hubs.evtOpenTabByEvent.Raise(kGearTab);
      case MissionType::DefeatEnemy:
      case MissionType::DefeatBoss:
        return hubs.evtOpenTabByEvent.Raise(kHomeTab);
      case MissionType::GetEnergy:
        return void(CanvasPopup::instance()->Show("ShowChapterDialogBuyEnergy"));
      default:
        return;
    }
  }

  MissionPeriod period = MissionPeriod::Daily;
  std::vector<ChapterMission> rows;
};
DESCRIBE(ChapterMissionPopup, SelectTab, ReloadUI, ClickBox);

}  // namespace game::chapter
