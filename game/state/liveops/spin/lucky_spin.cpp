/*
 * Runs a spin of the normal or the mythic wheel from the check of its payment to the grant of its
 * prizes. Spin asks WhyNot first, then lets Pay take the price, counts and draws each turn, and
 * hands all prizes to Grant as one claim. The account's tickets, counts and cooldowns are kept by
 * SpinManager. Both the draw and the shown odds come from the same bands, so the two cannot drift
 * apart.
 */
#include "game/state/liveops/spin/lucky_spin.h"

#include <span>

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_draws.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops::LuckySpin {
namespace {

using services::TrackingManager;

// The draws of 0 to 100 up to `upTo` that the bands before it leave.
struct SlotBand {
  float upTo;
  int slot;
};

// The limits must rise and end at 100, since each band begins where the one before it stops. The
// order of the bands is free, as each names its slot.
std::span<const SlotBand> BandsOf(SpinType wheel) {
  static constexpr SlotBand normal[] = {{2.41f, 13}, {4.82f, 0},   {8.94f, 1},   {14.09f, 7}, {20.96f, 11},
                                        {27.83f, 9}, {34.7f, 8},   {43.29f, 10}, {51.88f, 6}, {60.47f, 5},
                                        {69.06f, 2}, {79.37f, 12}, {89.68f, 4},  {100, 3}};
  static constexpr SlotBand myth[] = {{2.18f, 13}, {5.82f, 12}, {10.18f, 5}, {14.54f, 11}, {19.99f, 0},
                                      {25.44f, 6}, {32.71f, 2}, {39.98f, 8}, {47.25f, 9},  {56.34f, 3},
                                      {67.25f, 1}, {78.16f, 4}, {89.07f, 7}, {100, 10}};
  return wheel == SpinType::SpinNormal ? normal : myth;
}

int GemCost(SpinType wheel, Payment payment) {
  // The price is for the whole set: 280, where ten single mythic spins would cost 300.
  if (payment == Payment::TenForGems) return kTenSpinsCostGem;
  return wheel == SpinType::SpinNormal ? kSpinCostGem : kSpinMythCostGem;
}

void Pay(SpinType wheel, Payment payment) {
  const bool isNormal = wheel == SpinType::SpinNormal;
  const auto report = [isNormal](const char* kind) {
    if (isNormal) TrackingManager::Instance()->SpinSelect(kind);
  };
  switch (payment) {
    case Payment::None:
      return;
    case Payment::Ticket:
      isNormal ? SpinManager::ChangeSpinTicket(-1) : SpinManager::ChangeMythSpinTicket(-1);
      return report("Ticket");
    case Payment::Free:
      // The stamp has to come before the countdown starts. Without it Cd() would still read as
      // ready, and the countdown would switch the notice back on that the line between has just
      // cleared.
      SpinManager::StampFreeSpin();
      SpinManager::ChangeNotiSpin(SpinType::SpinNormal, false);
      SpinManager::StartCdFreeSpin();
      return report("Free");
    case Payment::Video:
      return SpinManager::StampVideoSpin(wheel);
    case Payment::Gems:
    case Payment::TenForGems:
      CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -GemCost(wheel, payment),
                                         isNormal ? ConsumeGemPos::BUY_SPIN : ConsumeGemPos::SPIN_SPECIAL);
      return report("Gem");
  }
}

// The normal wheel is kind to a player's first two spins.
int DrawSlot(SpinType wheel) {
  const int drawn = SlotOfDraw(wheel, engine::App().random.Range(0.f, 100.f));
  if (wheel == SpinType::SpinMyth) return drawn;
  // The turn is already counted when this is read, so 1 means the very first spin. The total
  // covers both wheels: after one mythic spin, a first normal spin finds 2 and gets slot 0.
  const int total = SpinManager::SpinTimesTotal();
  return total == 1 ? 4 : total == 2 ? 0 : drawn;
}

engine::Outcome Grant(SpinType wheel, const rewards::Rewards& prizes) {
  const auto came = std::make_shared<engine::Pledge>();
  // The claim may end after this function has returned, so the prizes, the wheel and the pledge
  // are captured by copy.
  const auto arrived = [=](const rewards::Claimed& claimed) {
    rewards::Arrivals::Add(claimed);
    came->End(true);
    // A set of ten on the mythic wheel is not reported, and a single mythic prize is reported only
    // if the claim brought items.
    if (wheel == SpinType::SpinNormal || (prizes.size() == 1 && !claimed.items.empty()))
      TrackingManager::Instance()->SpinReward(prizes.front().rewardItem);
  };
  rewards::Claim(prizes, ConsumeGemPos::NONE, {&AccountData::Now(), arrived});
  return came->Get();
}

}  // namespace

const rewards::Rewards& Gifts(SpinType wheel) {
  const char* table = wheel == SpinType::SpinNormal ? "Spin/SpinGift" : "Spin/MythSpinGift";
  return engine::Config<rewards::SO_ListReward>(table).listReward;
}

int SlotOfDraw(SpinType wheel, float draw) {
  for (const SlotBand& band : BandsOf(wheel)) {
    if (draw < band.upTo) return band.slot;
  }
  // A draw of exactly 100 is below no limit and belongs to the last band.
  return BandsOf(wheel).back().slot;
}

float PercentOf(SpinType wheel, int slot) {
  float from = 0;
  for (const SlotBand& band : BandsOf(wheel)) {
    // A band's width is its chance: slot 1 of the normal wheel has 8.94 - 4.82 = 4.12 percent. A
    // slot without a band gives 0.
    if (band.slot == slot) return band.upTo - from;
    from = band.upTo;
  }
  return 0;
}

bool IsMythLocked() { return progress::LevelDataRuntime::MaxLevelNormal() < kFirstMythLevel; }

std::optional<Refusal> WhyNot(SpinType wheel, Payment payment) {
  const bool isNormal = wheel == SpinType::SpinNormal;
  const bool costsGems = payment == Payment::Gems || payment == Payment::TenForGems;
  if (isNormal && (payment == Payment::Free || costsGems) && !Login::Get().IsOnline())
    return Refusal::Offline;
  if (payment == Payment::Ticket &&
      (isNormal ? SpinManager::SpinTicket() : SpinManager::MythSpinTicket()) < 1)
    return Refusal::NoTicket;
  if (payment == Payment::Free && SpinManager::Cd() >= 1) return Refusal::CoolingDown;
  if (!costsGems) return std::nullopt;

  const int spins = payment == Payment::TenForGems ? 10 : 1;
  // Every mythic spin of the day counts here, however it was paid, but the limit stops only gems.
  // After one spin, a set of ten would make 11 and is refused.
  if (!isNormal && SpinManager::SpinTimesInOneDay(wheel) + spins > kMythSpinsADay)
    return Refusal::NoSpinsLeft;
  if (CurrencyDataSystem::GetCurrency(RewardItem::Gem) < GemCost(wheel, payment)) return Refusal::NoGems;
  return std::nullopt;
}

std::shared_ptr<const SpinResult> Spin(SpinType wheel, Payment payment) {
  if (WhyNot(wheel, payment)) return nullptr;
  Pay(wheel, payment);
  const auto result = std::make_shared<SpinResult>();
  for (int left = payment == Payment::TenForGems ? 10 : 1; left > 0; --left) {
    // Counting comes before drawing, because DrawSlot picks the slots of the first two spins by
    // the total.
    SpinManager::CountSpin(wheel);
    const rewards::RewardBonus& gift = Gifts(wheel).at(result->slots.emplace_back(DrawSlot(wheel)));
    result->prizes.push_back({rewards::GetRewardItem(gift.rewardItem), gift.amount});
  }
  result->came = Grant(wheel, result->prizes);
  // The payment may have used the last ticket or begun a video cooldown, so the badge is worked
  // out again.
  SpinManager::SetNotiSpin();
  return result;
}

}  // namespace game::liveops::LuckySpin
