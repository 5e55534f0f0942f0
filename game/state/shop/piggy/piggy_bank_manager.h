// The piggy bank: experience fills it with gems, and buying its tier's product pays them out.
#pragma once

#include <array>

#include "game/app/hub.h"
#include "game/data/deeds.h"
#include "game/state/shop/store/shop_id.h"

namespace game::shop {

struct PiggyPack {
  ShopID sku;
  int gemMin, gemMax;
  float xMin, xMax;  // its worth at either end, as a multiple of a gem bundle of that price
};
struct PiggyConfig {
  static constexpr std::array<PiggyPack, 4> piggyPacks{{{ShopID::piggy1, 200, 500, 1.3f, 3.1f},
                                                        {ShopID::piggy2, 600, 1500, 1.2f, 3.0f},
                                                        {ShopID::piggy3, 1500, 3600, 1.3f, 3.0f},
                                                        {ShopID::piggy4, 3000, 7400, 1.2f, 3.0f}}};
};

class PiggyBankManager : public TSingleton<PiggyBankManager>, public AccountFeature {
 public:
  static constexpr int expToPiggyEarn = 5;  // gems for each point of experience

  int lastGem = 0;                       // as the widget last showed it
  bool isFlagShowAnimPiggyEarn = false;  // the widget counts up when it next appears

  static int pigIndex();  // the tier, 0 to 3
  static int currGem();
  static const PiggyPack& GetConfig();
  static const PiggyPack& GetNextConfig();  // of the next tier, or of the last one once that is reached
  static bool isPiggyBankFull() { return currGem() >= GetConfig().gemMax; }

  static void BuyPiggy(ShopID sku);
  static void BuyPiggyCallBack(ShopID);  // its gems are paid: the next tier begins
  void EarnExp(int exp);
  static void ReloadCurrentGem();  // a full bank begins its tier again
  void UpdateLastGem(engine::Callback<int> step, engine::Callback<> done);
#if STARVEIL_DEV
  static void Test();  // puts 300 gems into the bank
#endif

  void Init() override;
  void UserLogOutEvent() override;
  void Start() override;

 private:
  void StageEnded(const deeds::StageEnded& stage);

  bool isCollecting = false;
};

}  // namespace game::shop
