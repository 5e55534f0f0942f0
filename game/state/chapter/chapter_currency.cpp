#include "game/state/chapter/chapter_currency.h"

#include "game/core/time/network_clock.h"
#include "game/core/time/q_event.h"
#include "game/core/util/q_texts.h"
#include "game/data/files/account_file.h"
#include "game/data/files/encrypted_preferences.h"
#include "game/data/paid.h"
#include "game/net/login/login.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/account_prizes.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/currency_converter.h"

namespace game::chapter {

struct CurrencyData {
  engine::OrderedMap<CurrencyType, int> dictCurr{{CurrencyType::Gold, 0},
                                                 {CurrencyType::Crystal, 0},
                                                 {CurrencyType::Energy, 0},
                                                 {CurrencyType::TalentCore, 0}};

  void Default() { dictCurr[CurrencyType::Energy] = ChapterCurrency::kEnergyCap; }
};
DESCRIBE(CurrencyData, dictCurr);

namespace ChapterCurrency {
namespace {

constexpr int kSecondsBetweenStamps = 60;

struct Wallet : engine::Referable {
  Wallet() {
    CheckRecoverEnergyFirstOpen();
    QEvent::Create();
    QEvent::AddActionPerSecond(this, &Wallet::RecoveringEnergy);
    QEvent::AddActionPerSecond(this, &Wallet::ActSaveTimeOnline);
    engine::App().paused.Add(this, &Wallet::OnPaused);
    Login::Get().ended.Add(this, [](bool) { PayWhatIsWon(); });
  }

  int Energy() { return currencyData.dictCurr[CurrencyType::Energy]; }

  void Change(CurrencyType type, int num) {
    const int balance = currencyData.dictCurr[type] += num;
    QFile::SaveLocal(currencyData);
    changed.at(static_cast<int>(type)).Raise(balance, num);
    if (type == CurrencyType::Energy) RecoveryWhenUsingEnergy();
    if (num < 0) deeds::Raise(deeds::Paid());
  }

  // A countdown that runs is not restarted by spending.
  void RecoveryWhenUsingEnergy() {
    if (Energy() < kEnergyCap && recoverSecond == 0) recoverSecond = maxTime;
  }

  // The change starts the next countdown if energy is still below the cap.
  void RecoveringEnergy() {
    if (recoverSecond > 0 && --recoverSecond == 0) Change(CurrencyType::Energy, 1);
  }

  // Only whole periods of the time away count.
  void CheckRecoverEnergyFirstOpen() {
    const std::optional<DateTime> seen =
        DateTime::Parse(MGEncryptedData::GetString(ChapterVelmOther::lasttimeonline), QExtension::kDate);
    if (seen && Energy() < kEnergyCap) {
      const int64_t periods =
          TimeFromToGoogle::Instance()->Since(*seen).ticks / TimeSpan::Seconds(maxTime).ticks;
      if (periods > 0) {
        recoverSecond = 0;  // so that Change starts a full countdown if energy is still below the cap
        Change(CurrencyType::Energy, static_cast<int>(std::min<int64_t>(periods, kEnergyCap - Energy())));
      }
      RecoveryWhenUsingEnergy();
    }
    StampTimeOnline();
  }

  // The system may end an app in the background or keep it there: the player gets the same energy.
  void OnPaused(bool pauses) { pauses ? StampTimeOnline() : CheckRecoverEnergyFirstOpen(); }

  void ActSaveTimeOnline() {
    secForSave = (secForSave + 1) % kSecondsBetweenStamps;
    if (secForSave == 0) StampTimeOnline();
  }

  static void StampTimeOnline() {
    MGEncryptedData::SetString(ChapterVelmOther::lasttimeonline,
                               QExtension::DateToString(TimeFromToGoogle::Instance()->TimeGoogle()), true);
  }

  CurrencyData currencyData = QFile::LoadDataLocal<CurrencyData>();
  std::array<engine::Event<int, int>, 4> changed;  // by currency
  int recoverSecond = 0;
  int secForSave = 1;  // the start counts as a second
};
engine::Scoped<Wallet> wallet(engine::Scope::App);

}  // namespace

void Create() {
  *wallet;
  // The wallet outlives a restart of the game, but the object that counts its seconds does not.
  QEvent::Create();
}
int Get(CurrencyType type) { return wallet->currencyData.dictCurr[type]; }
void Change(CurrencyType type, int num) { wallet->Change(type, num); }
engine::Event<int, int>& actChange(CurrencyType type) { return wallet->changed.at(static_cast<int>(type)); }
int recoverSecond() { return wallet->recoverSecond; }

bool BuyEnergyByGem() {
  if (!isEnough(CurrencyType::Crystal, kRefillPrice)) return false;
  const engine::Files::Together set;
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::GetEnergy, 1);
  Change(CurrencyType::Crystal, -kRefillPrice);
  CurrencyConverter::ChangeCurrency(CurrencyGift(CurrencyType::Energy, kRefillByGem));
  return true;
}

void WatchVideoForEnergy(engine::Callback<> gained) {
  const auto gain = [gained] {
    ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::GetEnergy, 1);
    CurrencyConverter::ChangeCurrency(CurrencyGift(CurrencyType::Energy, kRefillByVideo));
    gained();
  };
  services::ChapterAdsManager::Instance()->ShowVideoAds(services::VideoPos::GetEnergy,
                                                        {&engine::App(), gain});
}

}  // namespace ChapterCurrency
}  // namespace game::chapter
