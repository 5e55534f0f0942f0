#include "game/state/liveops/newbie/newbie_event_manager.h"

#include "engine/asset/config.h"
#include "game/app/menu_hub.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/ask.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/rewards/unlisted_claims.h"

namespace game::liveops {
namespace {

const OnReply<protocol::GetNewbie> newbieRead([](const auto&, const auto& told) {
  NewbieEventManager::Get().SetupData(told);
});
const OnReply<protocol::GetNotiNewbie> newbieNoticeRead([](const auto&, const auto& told) {
  NewbieEventManager::Get().SetupNoti(told);
});

}  // namespace

NewbieEventManager& NewbieEventManager::Get() {
  static engine::Scoped<NewbieEventManager> manager(engine::Scope::Account);
  return *manager;
}

bool NewbieEventManager::IsOffered() { return VelmOther::GetAssetInt(protocol::GetNewbie::kCode, 0) > 0; }

void NewbieEventManager::Read() {
  Ask(protocol::GetNotiNewbie{});
  Ask(protocol::GetNewbie{});
}

// Days and chests that the reply lacks stay empty.
void NewbieEventManager::SetupData(const protocol::NewbieData& told) {
  if (told.s == 1) return;
  Day = told.d;
  TotalPoint = told.p;
  for (size_t chest = 0; chest < kChests; ++chest) {
    const bool isTold = chest < told.r.size();
    RewardPointRequired[chest] = isTold ? told.r[chest].p : protocol::kNewbieChestPoints[chest];
    RewardStatus[chest] = isTold ? told.r[chest].s : protocol::kQuestOpen;
  }
  Quests.assign(std::clamp(Day, 0, protocol::kNewbieQuestDays - 1) + 1, {});
  for (size_t day = 0; day < std::min(Quests.size(), told.q.size()); ++day) {
    for (const protocol::NewbieQuestData& quest : told.q[day])
      Quests[day].push_back({quest.m, quest.c, quest.s, quest.p, quest.g});
  }
}

void NewbieEventManager::SetupNoti(const protocol::NewbieNoti& told) {
  EventFinish = told.s;
  EndTimeSecond = told.e;
  if (told.s == 1) return;
  notClaimedReward = told.r;
  notClaimedQuest = told.q;
  std::erase_if(notClaimedQuest, [&](int day) { return day > told.d; });
  UpdateNoti.Raise();
}

void NewbieEventManager::ClearCache() {
  Quests.clear();
  RewardStatus = RewardPointRequired = {};
  TotalPoint = 0;
  Day = EndTimeSecond = EventFinish = -1;
  UpdateNoti.Clear();
}

bool NewbieEventManager::Has(int day, int quest) const {
  return day >= 0 && day < std::ssize(Quests) && quest >= 0 && quest < std::ssize(Quests[day]);
}

engine::Wording NewbieEventManager::GetQuestName(int day, int quest) const {
  // In the order of protocol::NewbieQuest.
  constexpr const char* kTexts[] = {"newbie-login",    "newbie-energy",   "newbie-campaign", "newbie-stage",
                                    "quest-boss-mode", "quest-heroic",    "newbie-fusion",   "quest-ship",
                                    "newbie-talent",   "quest-equipment", "newbie-gems",     "quest-chest"};
  const std::optional<protocol::NewbieQuest> kind = protocol::NewbieQuestAt(day, quest);
  if (!kind || !Has(day, quest)) return {};
  return engine::Wording::Key(kTexts[static_cast<int>(*kind)],
                              quest == 0 ? day + 1 : Quests[day][quest].required);
}

const rewards::Rewards& NewbieEventManager::ChestRewards(int chest) {
  return engine::Config<rewards::SO_RewardEndBonus>("RewardNewbieEventChest").GetBonus().at(chest).level;
}

bool NewbieEventManager::ClaimQuest(int day, int quest) {
  if (!Has(day, quest) || Quests[day][quest].status != protocol::kQuestClaimable) return false;
  if (!WebSocketManager::Get().ConnectReady()) return false;
  rewards::ReportOnceKept([=] { Report(protocol::SaveNewbieQuest{day, quest}); });
  Quest& claimed = Quests[day][quest];
  claimed.status = protocol::kQuestClaimed;
  TotalPoint += claimed.rewardPoint;
  for (int chest = 0; chest < kChests; ++chest) {
    if (RewardStatus[chest] == protocol::kQuestOpen && TotalPoint >= protocol::kNewbieChestPoints[chest])
      RewardStatus[chest] = protocol::kQuestClaimable;
  }
  CurrencyDataSystem::ChangeGem(claimed.rewardGem, ConsumeGemPos::CLAIM_NEWBIE);
  return true;
}

bool NewbieEventManager::ClaimReward(int chest) {
  if (RewardStatus.at(chest) != protocol::kQuestClaimable) return false;
  if (!WebSocketManager::Get().ConnectReady()) return false;
  rewards::ReportOnceKept([=] { Report(protocol::SaveNewbieReward{chest}); });
  RewardStatus[chest] = protocol::kQuestClaimed;
  if (std::erase(notClaimedReward, chest) > 0) UpdateNoti.Raise();
  return true;
}

void NewbieEventManager::SelectDay(int day) {
  if (std::erase(notClaimedQuest, day) > 0) UpdateNoti.Raise();
}

}  // namespace game::liveops
