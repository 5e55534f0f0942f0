/*
 * Turns two counters, one for each talent track, into talent values, availability checks and
 * purchases. Created reads the config and the saved counters and hooks into the login, which loads
 * the counters again after a log-out has cleared them. A purchase passes the availability check,
 * then takes the price, raises the counter and saves inside one set of files. Only after that is
 * the account asked to tell the server.
 */
#include "game/state/chapter/talents/talent_manager.h"

#include "engine/asset/config.h"
#include "game/data/account/account_data.h"
#include "game/data/files/account_file.h"
#include "game/net/login/login.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/talents/talents_of_account.h"

namespace game::chapter {

DESCRIBE(TalentDynamicData, dS, dM);
DESCRIBE(TalentManager);

static bool HasAdventureLevel(int level) {
  return PlayerDataManager::Instance()->GetLevelAndExp().level >= level;
}

void TalentManager::Created() {
  TSingleton::Created();
  if (!instance) instance = this;  // TalentBonus does not search for it
  talentConfig = engine::Config<TalentConfigAsset>("TalentSO");
  talentConfig.ConvertData();
  Init();
  Login::Get().ended.Add(this, [this](bool isOnline) {
    // Loads the counters again if a log-out has dropped them. In other cases isLoaded is still set
    // and Init does nothing.
    Init();
    if (isOnline) TellUnlockedTalents();
  });
}

void TalentManager::Init() {
  if (!std::exchange(isLoaded, true)) talentDynamicData = QFile::GetDataLocal<TalentDynamicData>();
}

void TalentManager::UserLogOutEvent() {
  isLoaded = false;
  talentDynamicData = {};
}

int TalentManager::GetTalentValue(TalentType type) const {
  if (!talentConfig.isTalentMain(type)) return talentConfig.GetSubTalentTotalValueByType(type, Data().dS);
  return Data().isTalentMainUnlocked(talentConfig.GetMainTalentIndexByType(type)) ? kUnlocked : 0;
}

int TalentManager::CountUnlocked(TalentType type) const {
  if (talentConfig.isTalentMain(type)) return GetTalentValue(type) == kUnlocked;
  // Only the first dS entries are unlocked: with dS = 3 it looks at entries 0 to 2. The min keeps
  // a saved count above kSubTalents from running past the table.
  return static_cast<int>(
      std::count_if(talentConfig.dictSubTalent.begin(),
                    talentConfig.dictSubTalent.begin() + std::min(Data().dS, kSubTalents),
                    [type](const SubTalentConfig& talent) { return talent.talentType == type; }));
}

int TalentManager::GetTalentAmount(TalentType type) const {
  const int value = GetTalentValue(type);
  return value == kUnlocked ? talentConfig.GetMainTalentConfig(type).amount : value;
}

bool TalentManager::isTalentSubUnlockAvailIgnoreGold(int index) const {
  // A track opens strictly in order, so with dS = 4 only index 4 passes. After a log-out isLoaded
  // is false and even index 0 is refused.
  return isLoaded && index == Data().dS && index < kSubTalents &&
         HasAdventureLevel(TreeLevelOfSubTalent(index));
}

bool TalentManager::isTalentSubUnlockAvail(int index) const {
  return isTalentSubUnlockAvailIgnoreGold(index) &&
         ChapterCurrency::isEnough(CurrencyType::Gold, talentConfig.GetSubTalentConfig(index).cost);
}

bool TalentManager::isTalentMainUnlockAvailIgnoreTalentCore(int index) const {
  return isLoaded && index == Data().dM && index < std::ssize(talentConfig.talentConfigsMain) &&
         HasAdventureLevel(talentConfig.GetMainTalentConfigMainByIndex(index).level);
}

bool TalentManager::isTalentMainUnlockAvail(int index) const {
  return isTalentMainUnlockAvailIgnoreTalentCore(index) &&
         ChapterCurrency::isEnough(CurrencyType::TalentCore,
                                   talentConfig.GetMainTalentConfigMainByIndex(index).cost);
}

// The type picks the track and goes out with the event, while the index alone picks the price. The
// two must therefore belong to the same talent.
bool TalentManager::CreateRequestUnlockTalent(TalentType type, int index) {
  const bool isMain = talentConfig.isTalentMain(type);
  if (!(isMain ? isTalentMainUnlockAvail(index) : isTalentSubUnlockAvail(index))) return false;
  {
    const engine::Files::Together set;
    if (isMain) {
      ChapterCurrency::Change(CurrencyType::TalentCore,
                              -talentConfig.GetMainTalentConfigMainByIndex(index).cost);
      talentDynamicData.UnlockTalentMain();
    } else {
      ChapterCurrency::Change(CurrencyType::Gold, -talentConfig.GetSubTalentConfig(index).cost);
      talentDynamicData.UnlockTalentSub();
    }
    // Raised after the counter went up, so a listener that asks for the talent's value already
    // gets the new one.
    talentUpgradedEvent.Raise(type, index);
    QFile::SaveLocal(talentDynamicData);
    // The account joins the set too. Its next write holds the order that tells the server of this talent, and
    // can't reach the disk before the set does.
    AccountData::Now().Changed();
    AccountData::Now().Keep();
  }
  TellUnlockedTalents();
  return true;
}

float TalentBonus(TalentType type) {
  return TalentManager::Exists() ? static_cast<float>(TalentManager::Instance()->GetTalentAmount(type)) : 0;
}

}  // namespace game::chapter
