// What all menus share: extra account data from the login reply, rarities, random stones and recipes, the
// menus' events and their clock.
//
//   VelmOther::GetAssetInt("e1", 0)
//   VelmOther::Instance()->onHandleEventWinCampaign.Raise({12});
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/app/catalogs.h"
#include "game/app/hub.h"
#include "game/core/constants.h"
#include "game/core/singletons.h"
#include "game/data/currency/reward_item.h"
#include "game/data/ship_id.h"

namespace game {

class VelmOther : public TSingleton<VelmOther>, public AccountFeature {
 public:
  // --- Extra account data from the login reply; cleared with the account ---
  static void ReadAsset(const engine::Json& data);  // throws std::invalid_argument if it is no map
  static void AddAsset(const std::string& key, const engine::Json& data);
  static std::string GetAsset(const std::string& key);  // throws out_of_range, except for the key "a"
  static int GetAssetInt(const std::string& key, int defaultInt);

  // --- Rarities, from common to legendary ---
  struct Rarity {
    const char* name;
    const char* paletteName;
    Color Fill() const;       // of pictures and labels
    std::string Hex() const;  // in texts: "#79F158"
  };
  static const std::array<Rarity, 6> kRarities;

  // --- Random rewards ---
  static std::map<RewardItem, int> GetRecipeRandom(int recipeCount);
  static std::pair<std::vector<RewardItem>, std::vector<int>> GetStoneRandom(int stoneCount);

  // Whether the next level is one of the first nine. game/state/progress keeps the results, and answers it.
  static bool isGetSuggessLevelCond();

  // --- Events; each raiser defines its own arguments ---
  using Values = std::vector<engine::Argument>;
  using Event = engine::Event<const Values&>;
  Event onHandleEventLoseCampaign, onHandleEventWinCampaign, onHandleButtonWatchVideoGold,
      onHandleEventPlayGame, onHandleChangeAvatar, onHandleSetAvatar, onHandleShowNotiTalent,
      onHandleUnlockNewShip, onHandleTalentChangeCore, onHandleBuyMysticShop, onHandleChooseTabSelectType,
      onHandleChangeLanguage;
  engine::Event<> onHandleCoutingSecond;  // every real second

  // Registers a call for every second. Only an object's first registration counts; it ends with the object.
  void AddEventCounting(engine::SceneObject& object, std::function<void()> call);
  void RemoveEventCounting(engine::SceneObject& object);

  static int GetEnegyByShipIndex(ShipIndex ship);
  static int GetEnegyByShipUsing();

  // Shows a ship or boss on a skeleton; an unknown ship is logged.
  static void GetShipSkeletonData(ShipIndex ship, engine::Skeleton& skeleton);
  static void GetBossSkeletonData(BossName boss, engine::Skeleton& skeleton);
  static const std::string& GetBossName(BossName boss);

  // --- Loaders. A configuration is read at once; the others are awaited ---
  template <class T>
  static const T& LoadSO(const std::string& key) {
    return engine::Config<T>(key);
  }
  static engine::Loading<engine::Template> LoadSceneObject(const std::string& key) {
    return engine::LoadAsset<engine::Template>(key);
  }
  static engine::Loading<engine::SkeletonData> LoadSkeletonData(const std::string& key) {
    return engine::LoadAsset<engine::SkeletonData>(key);
  }

  // --- What InitWithoutConnect loads, when the hub is made ---
  void InitWithoutConnect();
  std::map<BoosterType, const BoosterDataSO*> dictBooster;
  const StarRequireGameModeSO* starRequireGameModeSO = nullptr;
  const RecipeSO* recipeSO = nullptr;
  const SpriteSO* spriteSO = nullptr;

  // --- What menus leave here for each other ---
  engine::MaterialRef matBorderTalent, matBorderTalentMainLine;
  int DayOfWeek = 0;  // Sunday is 0
  int playSessionCount = 0, captain33SkillIndex = 0;
  bool isButtonBlackmarketOnline = false;
  int dayLogin = -1, lastDayLogin = -1;
  static constexpr bool IsNewDay = false;  // a new day is an event: NewDay() in new_day.h

  // Its clocks run from its creation, also without a login.
  void Init() override { engine::LogInfo("==Init VelmOther Done=="); }
  void UserLogOutEvent() override { dayLogin = -1; }

  void SaveTime();  // saves the last time played, for offline earnings
  void Created() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> counting;  // those with a call each second
  void Second();
  int minute = -1;
};

}  // namespace game
