/*
 * Mirrors the new-account event for the open account and applies claims before the server confirms
 * them. Read asks for a notice and for the event itself, whose replies arrive at SetupNoti and
 * SetupData. ClaimQuest changes the mirror through TakeQuest, reports the claim and pays the gems.
 * SetupData rebuilds the mirror from a reply and runs TakeQuest again for reported claims that the
 * reply does not show yet. UpdateNoti tells listeners that the badge may have changed.
 */
#include "game/state/liveops/newbie/newbie_event_manager.h"

#include "engine/asset/config.h"
#include "game/app/menu_hub.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask_until_told.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {
namespace {

const OnReply<protocol::GetNewbie> newbieRead([](const auto&, const auto& told) {
  NewbieEventManager::Get().SetupData(told);
});
const OnReply<protocol::GetNotiNewbie> newbieNoticeRead([](const auto&, const auto& told) {
  NewbieEventManager::Get().SetupNoti(told);
});
const ReadIfUnlisted<protocol::SaveNewbieQuest, protocol::SaveNewbieReward> newbieClaims([] {
  AskUntilTold(protocol::GetNewbie{});
});

}  // namespace

NewbieEventManager& NewbieEventManager::Get() {
  static engine::Scoped<NewbieEventManager> manager(engine::Scope::Account);
  return *manager;
}

bool NewbieEventManager::IsOffered() { return VelmOther::GetAssetInt(protocol::GetNewbie::kCode, 0) > 0; }

void NewbieEventManager::Read() {
  AskUntilTold(protocol::GetNotiNewbie{});
  AskUntilTold(protocol::GetNewbie{});
}

// Days and chests that the reply lacks stay empty.
void NewbieEventManager::SetupData(const protocol::NewbieData& told) {
  EventFinish = told.s;
  // Once the event is over, the days and chests of the last reply stay; HaveNoti turns false by
  // EventFinish alone.
  if (told.s == 1) return;
  Day = told.d;
  TotalPoint = told.p;
  std::vector<int> chests(kChests, protocol::kQuestOpen);
  for (size_t chest = 0; chest < kChests; ++chest) {
    const bool isTold = chest < told.r.size();
    RewardPointRequired[chest] = isTold ? told.r[chest].p : protocol::kNewbieChestPoints[chest];
    if (isTold) chests[chest] = told.r[chest].s;
  }
  RewardStatus.Setup(chests);
  // One list for each unlocked day, and at least one. With seven quest days, Day 7 is clamped to 6
  // and gives seven lists, so the collecting day adds none; Day -1 gives one.
  Quests.assign(std::clamp(Day, 0, protocol::kNewbieQuestDays - 1) + 1, {});
  for (size_t day = 0; day < std::min(Quests.size(), told.q.size()); ++day) {
    for (const protocol::NewbieQuestData& quest : told.q[day])
      Quests[day].push_back({quest.m, quest.c, quest.s, quest.p, quest.g});
  }

  // Looks at the statuses just filled in from the reply, so it must run after the loop above.
  const auto isListed = [this](const protocol::SaveNewbieQuest& claim, int64_t) {
    return StatusOf(claim.d, claim.i) == protocol::kQuestClaimed;
  };
  for (const auto& [day, quest] : Unlisted<protocol::SaveNewbieQuest>(isListed)) {
    // The points are added again, because the reply has overwritten TotalPoint. The gems are not,
    // since ClaimQuest paid them at the claim.
    if (Has(day, quest)) TakeQuest(day, quest);
  }

  // A notice that came before the server heard of a claim still names what it took.
  std::erase_if(notClaimedReward, [this](int chest) { return !RewardStatus.CanClaim(chest); });
  std::erase_if(notClaimedQuest, [this](int day) { return !CanClaimOn(day); });
  UpdateNoti.Raise();
}

void NewbieEventManager::SetupNoti(const protocol::NewbieNoti& told) {
  EventFinish = told.s;
  EndTimeSecond = told.e;
  if (told.s == 1) return;
  notClaimedReward = told.r;
  notClaimedQuest = told.q;
  // With told.d 2, the days 0, 2 and 3 become 0 and 2.
  std::erase_if(notClaimedQuest, [&](int day) { return day > told.d; });
  UpdateNoti.Raise();
}

void NewbieEventManager::ClearCache() {
  Quests.clear();
  RewardStatus.Clear();
  RewardPointRequired = {};
  TotalPoint = 0;
  Day = EventFinish = -1;
  EndTimeSecond = {};
  UpdateNoti.Clear();
}

bool NewbieEventManager::Has(int day, int quest) const {
  return day >= 0 && day < std::ssize(Quests) && quest >= 0 && quest < std::ssize(Quests[day]);
}

bool NewbieEventManager::CanClaimOn(int day) const {
  return day >= 0 && day < std::ssize(Quests) &&
         std::ranges::count(Quests[day], protocol::kQuestClaimable, &Quest::status) > 0;
}

engine::Wording NewbieEventManager::GetQuestName(int day, int quest) const {
  // In the order of protocol::NewbieQuest.
  constexpr const char* kTexts[] = {"newbie-login",    "newbie-energy",   "newbie-campaign", "newbie-stage",
                                    "quest-boss-mode", "quest-heroic",    "quest-merge",     "quest-ship",
                                    "newbie-talent",   "quest-equipment", "newbie-gems",     "quest-chest"};
  const std::optional<protocol::NewbieQuest> kind = protocol::NewbieQuestAt(day, quest);
  if (!kind || !Has(day, quest)) return {};
  // A day's first quest shows the day counted from 1, so day 2 reads 3; the others show their
  // required count.
  return engine::Wording::Key(kTexts[static_cast<int>(*kind)],
                              quest == 0 ? day + 1 : Quests[day][quest].required);
}

const rewards::Rewards& NewbieEventManager::ChestRewards(int chest) {
  return engine::Config<rewards::SO_RewardEndBonus>("RewardNewbieEventChest").GetBonus().at(chest).level;
}

bool NewbieEventManager::ClaimQuest(int day, int quest) {
  // StatusOf gives kQuestOpen for a quest that does not exist, so this also keeps the indexing
  // below in range.
  if (StatusOf(day, quest) != protocol::kQuestClaimable) return false;
  if (!WebSocketManager::Get().ConnectReady()) return false;
  TakeQuest(day, quest);
  Report(protocol::SaveNewbieQuest{day, quest});
  CurrencyDataSystem::ChangeGem(Quests[day][quest].rewardGem, ConsumeGemPos::CLAIM_NEWBIE);
  return true;
}

// The caller must have checked that the quest exists. Reach is called for each chest that the new
// total covers, not just for those newly crossed.
void NewbieEventManager::TakeQuest(int day, int quest) {
  Quests[day][quest].status = protocol::kQuestClaimed;
  TotalPoint += Quests[day][quest].rewardPoint;
  for (int chest = 0; chest < kChests; ++chest) {
    if (TotalPoint >= protocol::kNewbieChestPoints[chest]) RewardStatus.Reach(chest);
  }
}

bool NewbieEventManager::ClaimReward(int chest) {
  // The connection is tested first, because Claim already changes the track.
  if (!WebSocketManager::Get().ConnectReady() || !RewardStatus.Claim(chest)) return false;
  if (std::erase(notClaimedReward, chest) > 0) UpdateNoti.Raise();
  return true;
}

void NewbieEventManager::SelectDay(int day) {
  // The day stays without a badge until a later notice names it again.
  if (std::erase(notClaimedQuest, day) > 0) UpdateNoti.Raise();
}

}  // namespace game::liveops
