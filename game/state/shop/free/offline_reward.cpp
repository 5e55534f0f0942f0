#include "game/state/shop/free/offline_reward.h"

#include "game/app/menu_hub.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"

namespace game::shop {

DESCRIBE(OfflineReward, minuteOffline);

namespace {

// The running game renews the last time played every minute, so the start of an absence is kept apart.
constexpr char kAwaySince[] = "offlineRewardSince";

void NoteAbsence() {
  const char* lastPlayed = Const::keyLastTimePlayToRewardOffline;
  if (!VelmManager::isDayReq() || TimeExtension::SinceNoted(kAwaySince).ticks > 0) return;
  if (TimeExtension::SinceNoted(lastPlayed) >= engine::TimeSpan::Minutes(OfflineReward::kLeastMinutes))
    DataManager::SendSetDataStringAsync(kAwaySince, DataManager::GetDataString(lastPlayed));
}

}  // namespace

// Notices an absence at a login, and when the phone wakes.
class AbsenceWatch : public engine::Component, public AccountFeature {
 public:
  void Start() override {
    VelmOther::Instance()->onHandleCoutingSecond.Add(this, [] { NoteAbsence(); });
  }
  void Init() override { NoteAbsence(); }
  void UserLogOutEvent() override {}  // all is in the account's data
};
DESCRIBE(AbsenceWatch);

int OfflineReward::MinutesOnOffer() {
  NoteAbsence();
  const double minutes = TimeExtension::SinceNoted(kAwaySince).TotalMinutes();
  return minutes < kLeastMinutes ? 0 : static_cast<int>(std::min<double>(minutes, kMostMinutes));
}

void OfflineReward::SaveTime() {
  VelmOther::Instance()->SaveTime();
  DataManager::SendSetDataStringAsync(kAwaySince, "");
}

}  // namespace game::shop
