/*
 * Runs the events for campaign stages and account levels, whose reward tracks are sold in the
 * store. Replies fill the tracks through Setup, and a purchase goes through a ProductGrant to
 * Bought, which stores the product as a number of the account and tells the listeners. A track
 * counts as bought if either the last reply or that number says so, so a reply that doesn't know
 * of the purchase yet can't close it. Claims are passed on only for open tracks.
 */
#include "game/state/liveops/events/progress_events.h"

#include "engine/object/scoped.h"
#include "game/data/account/data_manager.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::liveops {
namespace {
using shop::ShopID;

// The key is the product's enum name, so renaming a ShopID would lose sight of the purchases
// stored under the old name.
bool OwnsEventTrack(ShopID product) { return DataManager::GetDataInt(engine::NameOf(product)) > 0; }
void StoreEventTrack(ShopID product) { DataManager::SendSetDataAsync(engine::NameOf(product), 1); }

const OnReply<protocol::GetMainStageEvent> mainStageEventRead([](const auto&, const auto& told) {
  EventMainStageManager::Get().Setup(told);
});
const OnReply<protocol::GetEventUserLevel> userLevelEventRead([](const auto&, const auto& told) {
  EventUserLevelManager::Get().Setup(told);
});
const ReadIfUnlisted<protocol::ClaimMainStageReward> mainStageClaims([] {
  AskUntilTold(protocol::GetMainStageEvent{});
});
const ReadIfUnlisted<protocol::ClaimEventUserLevel> userLevelClaims([] {
  AskUntilTold(protocol::GetEventUserLevel{});
});

void GrantMainStageTab(ShopID product) {
  using enum PopUpMainStageTab;
  // Finds the tab by asking ProductOf for each, so the pairing of tabs and products is kept in one
  // place. A product that fits no tab does nothing.
  for (const PopUpMainStageTab tab : {Tab1, Tab2, Tab3}) {
    if (EventMainStageManager::ProductOf(tab) == product) EventMainStageManager::Get().Bought(tab);
  }
}
void GrantUserLevelTrack(ShopID product) {
  using enum EventUserLevelType;
  // Anything but reachlv999 is taken as the dearer track, which holds because userLevelTracks
  // registers just these two products.
  EventUserLevelManager::Get().Bought(product == ShopID::reachlv999 ? Active999 : Active1999);
}
const shop::ProductGrant mainStageTabs({ShopID::mainstage499, ShopID::mainstage999, ShopID::mainstage1499},
                                       &GrantMainStageTab);
const shop::ProductGrant userLevelTracks({ShopID::reachlv999, ShopID::reachlv1999}, &GrantUserLevelTrack);

}  // namespace

// --- Main stages ---

EventMainStageManager& EventMainStageManager::Get() {
  static engine::Scoped<EventMainStageManager> manager(engine::Scope::Account);
  return *manager;
}

ShopID EventMainStageManager::ProductOf(Tab tab) {
  // Throws std::out_of_range for an unknown tab, and value() throws if the protocol's product name
  // is not a ShopID.
  return engine::FromName<ShopID>(protocol::kMainStageProducts.at(size_t(tab))).value();
}

const rewards::Rewards& EventMainStageManager::RewardOf(int index, Tab tab) {
  // One table holds the tabs in blocks of kRows, one after the other. If kRows were 10, index 2 of
  // Tab3 would be entry 2 + 10 * 2 = 22.
  return EventRewards("RewardEventMainStage", index + kRows * static_cast<int>(tab));
}

bool EventMainStageManager::Active(Tab tab) const {
  return toldAsBought.at(size_t(tab)) || OwnsEventTrack(ProductOf(tab));
}

bool EventMainStageManager::HaveNoti() const {
  return std::ranges::any_of(std::array{Tab::Tab1, Tab::Tab2, Tab::Tab3}, [this](Tab tab) {
    // Rewards on a tab that isn't bought can be reached but not claimed, so they raise no notice.
    return Active(tab) && RewardStatus(tab).Count(ClaimTrack::Status::Claimable) > 0;
  });
}

void EventMainStageManager::Setup(const protocol::MainStageData& told) {
  // Cleared before the status check, so nothing stays claimable once the event is over.
  for (ClaimTrack& track : tracks) track.Clear();
  eventActive = told.s;
  if (eventActive == kEventOver) return;
  counter = told.c;
  tracks[0].Setup(told.r1);
  tracks[1].Setup(told.r2);
  tracks[2].Setup(told.r3);
  toldAsBought = {told.p1, told.p2, told.p3};
}

void EventMainStageManager::Bought(Tab tab) {
  // Stored before the event is raised, because listeners are likely to ask Active() when they
  // refresh.
  StoreEventTrack(ProductOf(tab));
  RefreshWhenBuy.Raise();
}

void EventMainStageManager::ClaimReward(int index, Tab tab) {
  if (Active(tab)) tracks.at(size_t(tab)).Claim(index);
}

void EventMainStageManager::ClearCache() {
  for (ClaimTrack& track : tracks) track.Clear();
  eventActive = kEventUnknown;
  counter = 0;
  toldAsBought = {};
  RefreshWhenBuy.Clear();
}

// --- Account levels ---

EventUserLevelManager& EventUserLevelManager::Get() {
  static engine::Scoped<EventUserLevelManager> manager(engine::Scope::Account);
  return *manager;
}

ShopID EventUserLevelManager::ProductOf(Track paid) {
  // Expects a paid track: Free has no product and would get reachlv1999.
  return paid == Track::Active999 ? ShopID::reachlv999 : ShopID::reachlv1999;
}

int EventUserLevelManager::GemsOf(Track track, int index) {
  constexpr std::array kGemFree{50, 50, 50, 100, 100, 100, 150, 150, 150, 200};
  constexpr std::array kTimesFree{1, 5, 15};  // by track
  // The paid tracks multiply the free amount. Index 3 gives 100 gems for free, 500 on Active999
  // and 1500 on Active1999. An index outside 0 to 9 throws.
  return kGemFree.at(index) * kTimesFree.at(size_t(track));
}

bool EventUserLevelManager::IsOpen(Track track) const {
  // Has to come first, since ProductOf has no answer for Free.
  if (track == Track::Free) return true;
  return (track == Track::Active999 ? paid1 : paid2) || OwnsEventTrack(ProductOf(track));
}

int EventUserLevelManager::GetLevelIndex() const {
  const auto& levels = protocol::kLevelRequired;
  // upper_bound finds the first milestone above the level, and the one before it is the last
  // reached. With milestones 10, 20 and 30, level 20 gives 2 - 1 = 1, and level 9 gives -1. The
  // table must be in rising order.
  return static_cast<int>(std::ranges::upper_bound(levels, counterLevel) - levels.begin()) - 1;
}

void EventUserLevelManager::Setup(const protocol::UserLevelData& told) {
  active = told.s;
  counterLevel = told.c;
  tracks[0].Setup(told.r0);
  tracks[1].Setup(told.r1);
  tracks[2].Setup(told.r2);
  paid1 = told.p1;
  paid2 = told.p2;
}

void EventUserLevelManager::Bought(Track paid) {
  StoreEventTrack(ProductOf(paid));
  RefreshUiWhenBuy.Raise();
}

void EventUserLevelManager::ClaimReward(Track track, int index) {
  if (IsOpen(track)) tracks.at(size_t(track)).Claim(index);
}

void EventUserLevelManager::ClearCache() {
  for (ClaimTrack& track : tracks) track.Clear();
  active = kEventUnknown;
  counterLevel = 0;
  paid1 = paid2 = false;
}

}  // namespace game::liveops
