/*
 * Keeps the account's progress on each achievement, reports it to the server and turns a reached
 * milestone into a paid claim. Counting passes through Reach, which makes a milestone claimable;
 * the server's answers pass through Take, which merges them with the count here. Until the first
 * list has come, counts are also put by in `early`, and LoadAll replays them on top of the
 * server's numbers. A claim is an order: the status stays at claimed while it is open, and the
 * gems are paid when it is done.
 */
#include "game/state/liveops/achievements/achievement_manager.h"

#include "engine/asset/config.h"
#include "game/app/game_manager.h"
#include "game/app/home_setup.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/arrivals.h"

namespace game::liveops {

DESCRIBE(Achievement, name, require, reward, overrideRequire);
DESCRIBE(AchievementSO, achievements);

namespace AchievementManager {
namespace {

enum Status { kInProgress, kClaimable, kClaimed };

const Achievement& Definition(int index) {
  return engine::Config<AchievementSO>("Achievement/AchievementSO").achievements.at(index);
}
std::vector<int> Targets(int index) {
  return Definition(index).overrideRequire ? std::vector{1, 2, 3, 4, 5, 6} : Definition(index).require;
}
// currentMilestone runs from 0 to 6, where 6 means that all are claimed. The tables are read at 0
// to 5, so a finished achievement goes on giving its last entry.
int Capped(int milestone) { return std::clamp(milestone, 0, kMilestones - 1); }

struct Standing {
  int passValue = 0, status = kInProgress, currentMilestone = 0, currentRequired = 0;
  struct {
    // Steps and totals are kept apart because they are replayed differently: `added` goes on top
    // of the server's count, `reached` counts only if it exceeds that.
    int added = 0, reached = 0;
  } early;  // before the list has come, which overwrites it
};
struct Standings {
  Standings() { ResetTargets(); }
  void ResetTargets() {
    for (int index = 0; index < kTotalAchievement; ++index)
      all[index].currentRequired = Targets(index).at(Capped(all[index].currentMilestone));
  }

  std::array<Standing, kTotalAchievement> all;
  bool isReady = false;
};
engine::Scoped<Standings> standings(engine::Scope::Account);

Standing& Of(int index) { return standings->all.at(index); }
bool Exists(int index) { return index >= 0 && index < kTotalAchievement; }
bool InTutorial() { return GameManager::Instance()->modePlay == GamePlayMode::Tutorial; }
bool Counts(int index) {
  // What a login hears of first was done online.
  const bool isOnline = Login::Get().IsOnline() || WebSocketManager::Get().TakesOrders();
  return Exists(index) && isOnline && !InTutorial();
}

protocol::AchievementStoreReqData Stored(int index) {
  return {.i = index, .c = Of(index).passValue, .s = Of(index).status, .m = Targets(index)};
}

void PushList() {
  protocol::PushListAchievement list;
  for (int index = 0; index < kTotalAchievement; ++index) list.arr.push_back(Stored(index));
  Ask(list);
}

// Goes along with the order, so that a claim settled late still knows its milestone and its price
// in gems.
struct Milestone {
  int number = 0, gems = 0;
  FIELDS(number, gems);
};
const OrderKind<protocol::PushOneAchievement, Milestone> claims(
    "achievement", {.what = OrderFor::Claim, .done = [](const auto& order) {
                      const auto& told = order.asked.d;
                      // Read first, because UpdateOne replaces the count. SaveAchievementData
                      // holds back while a claim is open, so progress made in that time is pushed
                      // from here.
                      const bool hasCountedOn = Of(told.i).passValue > told.c;
                      // The server has moved on, though its list is still to come.
                      if (!order.reply) UpdateOne({.cm = order.note.number + 1, .i = told.i, .m = told.m});
                      if (hasCountedOn) SaveAchievementData(told.i);
                      // Another device may have claimed it before.
                      if (order.reply && order.reply->ok.cm <= order.note.number) return;
                      // A claim made at milestone 2 is paid if the reply says 3 or more; a reply
                      // that still says 2 pays nothing.
                      CurrencyDataSystem::ChangeGem(order.note.gems, ConsumeGemPos::ACHIEVEMENT_REWARD);
                      rewards::Arrivals::Add({.counted = {{RewardItem::Gem, order.note.gems}}});
                    }});
bool IsClaiming(int index) {
  return std::ranges::any_of(claims.OpenOrders(), [&](const Order& order) {
    return protocol::Read<protocol::PushOneAchievement>(order.request).d.i == index;
  });
}

// Sets the progress and, at the target, the status. With a target of 50, 49 leaves the status
// alone and 50 makes it claimable. During a claim only the number moves, or the same milestone
// could be claimed twice.
void Reach(int index, int progress) {
  Standing& one = Of(index);
  one.passValue = progress;
  if (IsClaiming(index) || IsMaxAchievement(index)) return;
  if (progress >= one.currentRequired && progress > 0) one.status = kClaimable;
}

// What was counted since the server heard of it stays.
void Take(int index, const protocol::AchievementRespData& told) {
  Standing& one = Of(index);
  // Before the first list passValue holds just the early counts, which LoadAll adds afterwards.
  // Keeping them here too would count them twice.
  const int counted = standings->isReady ? one.passValue : 0;
  const int milestone = std::clamp(told.cm, 0, kMilestones);
  if (milestone < one.currentMilestone) return;  // told before the last claim
  one.passValue = told.c;
  // While a claim is open the milestone stays closed to the player, even if the server still calls
  // it claimable.
  one.status = IsClaiming(index) ? kClaimed : told.s;
  one.currentMilestone = milestone;
  one.currentRequired = (std::ssize(told.m) == kMilestones ? told.m : Targets(index)).at(Capped(milestone));
  // With 12 counted here and 10 told, 12 stays and is checked against the new target.
  if (counted > told.c) Reach(index, counted);
}

void ReadList() {
  SaveAllAchievementData();  // what was counted while the line broke
  AskUntilTold(protocol::ReadAchievement{});
}
const AfterLogin readAchievements(LoginRead::Achievements, &ReadList);
const home::AtMoment readAchievementsAtHome(home::Moment::Achievements, [](home::Hub&) { ReadList(); });
const BrinHomeSetup::AfterTutorial firstAchievements(BrinHomeSetup::Step::Achievements, &New);
const OnReply<protocol::ReadAchievement> listRead([](const auto&, const auto& told) { LoadAll(told); });
const OnReply<protocol::PushOneAchievement> oneStored([](const auto&, const auto& told) {
  UpdateOne(told.ok);
});

}  // namespace

engine::Event<>& UpdateAchievements() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

bool ReadyToGetData() { return standings->isReady; }

// --- Progress ---

void ChangeAchievementPassValue(int index, int value, bool saveNow) {
  if (!Counts(index) || engine::App().scenes.ActiveName() == "TessarTestScene 1") return;
  if (!ReadyToGetData()) Of(index).early.added += value;
  // The last requirement is the ceiling: if it is 500, 498 plus 5 gives 500.
  Reach(index, std::clamp(Of(index).passValue + value, 0, Definition(index).require.back()));
  if (saveNow) SaveAchievementData(index);
}

void SetAchievementPassValue(int index, int value, bool saveNow) {
  if (!Counts(index) || value < Of(index).passValue) return;
  if (!ReadyToGetData()) Of(index).early.reached = value;
  Reach(index, value);
  if (saveNow) SaveAchievementData(index);
}

void ChangeAchievementPassValue(ItemRarity rarity, int value, bool saveNow) {
  constexpr int kEpicItems = 19;  // the higher rarities follow
  if (rarity == ItemRarity::Common || rarity == ItemRarity::Rare) return;
  const bool isAboveEpic = rarity > ItemRarity::Epic && rarity <= ItemRarity::Immortal;
  // Epic items go to 19, the rarity after epic to 20, and so on.
  const int above = isAboveEpic ? static_cast<int>(rarity) - static_cast<int>(ItemRarity::Epic) : 0;
  ChangeAchievementPassValue(kEpicItems + above, value, saveNow);
}

void ChangeListAchievementPassValue(const std::vector<ItemRarity>& items) {
  using enum ItemRarity;
  for (const ItemRarity rarity : {Epic, Mythical, Unique, Legendary, Immortal})
    ChangeAchievementPassValue(rarity, static_cast<int>(std::ranges::count(items, rarity)), false);
  SaveAllAchievementData();
}

// Before the list has come a push would overwrite the server's count; during a claim it would claim again.
void SaveAchievementData(int index) {
  if (!InTutorial() && ReadyToGetData() && !IsClaiming(index))
    Ask(protocol::PushOneAchievement{Stored(index)});
}

void SaveAllAchievementData() {
  if (!InTutorial() && ReadyToGetData()) PushList();
}

// Calls PushList directly, since SaveAllAchievementData would send nothing while the server's list
// has not come.
void New() {
  standings->ResetTargets();
  PushList();
}

engine::Outcome ClaimAchievement(int index) {
  if (!Login::Get().IsOnline() || !ReadyToGetData() || !IsClaimable(index) || IsClaiming(index)) return {};
  // Number and gems are taken now, as the answer moves currentMilestone on. The status has to
  // change before Stored copies it into the request.
  const Milestone milestone{Of(index).currentMilestone, GetAchievementReward(index)};
  Of(index).status = kClaimed;
  return claims.Place({Stored(index)}, milestone);
}

// --- The server's answers ---

void LoadAll(const protocol::AchievementRespArr& told) {
  const int count = std::min(kTotalAchievement, static_cast<int>(told.arr.size()));
  for (int index = 0; index < kTotalAchievement; ++index)  // a new account's list is empty
    Take(index, index < count ? told.arr[index] : protocol::AchievementRespData{});
  // Belongs between the two loops: Take must not yet keep the early counts, and the replay must
  // not write them to `early` again.
  standings->isReady = true;
  for (int index = 0; index < kTotalAchievement; ++index) {
    // If the server has 20 and 3 were added early, the result is 23. The exchange empties `early`,
    // so a later list does not add them again.
    const auto [added, reached] = std::exchange(Of(index).early, {});
    if (added != 0) ChangeAchievementPassValue(index, added, true);
    if (reached > Of(index).passValue) SetAchievementPassValue(index, reached, true);
  }
  if (count < kTotalAchievement) SaveAllAchievementData();
  UpdateAchievements().Raise();
}

void UpdateOne(const protocol::AchievementRespData& told) {
  if (!Exists(told.i)) return;
  Take(told.i, told);
  UpdateAchievements().Raise();
}

// --- For the list and the badges ---

bool GetNoti() { return std::ranges::count(standings->all, kClaimable, &Standing::status) > 0; }
bool IsClaimable(int index) { return Of(index).status == kClaimable; }
bool IsMaxAchievement(int index) { return Of(index).currentMilestone == kMilestones; }
int GetAchievementPassValue(int index) { return Of(index).passValue; }
int GetAchievementDoneState(int index) { return Of(index).currentMilestone; }
int GetAchievementReward(int index) {
  return Definition(index).reward.at(Capped(Of(index).currentMilestone));
}
const engine::Wording& GetAchievementNameGroup(int index) { return Definition(index).name; }
bool GetIsOverride(int index) { return Definition(index).overrideRequire; }

// With overrideRequire and two milestones claimed, getOrigin gives the third entry of `require`,
// while the other form normally gives 3, the progress to reach.
int GetAchievementCurrentRequiredValue(int index, bool getOrigin) {
  return getOrigin ? Definition(index).require.at(Capped(Of(index).currentMilestone))
                   : Of(index).currentRequired;
}

engine::Wording GetAchievementDescription(int index) {
  if (!Exists(index)) return {};
  return engine::Wording::Key("achievement-" + std::to_string(index),
                              GetAchievementCurrentRequiredValue(index, true));
}

}  // namespace AchievementManager
}  // namespace game::liveops
