// Keeps the account's features: it sets them up once the account's data is there, and tells them when the
// player logs out.
//
//   class PiggyBankManager : public Component, public AccountFeature { void Init() override; ... };
//   "Hub": { "VelmManager": {}, "children": { "Piggy": { "PiggyBankManager": {} } } }     in this order
#pragma once

#include "game/core/singletons.h"
#include "game/data/account/account_data.h"

namespace game {

class AccountFeature {
 public:
  virtual void Init() = 0;             // after each login, also one that ended offline
  virtual void UserLogOutEvent() = 0;  // drops account state; the account is still open

 protected:
  ~AccountFeature() = default;
};

// Which tutorial is running, for features that must not interrupt it.
struct Tutorial {
  bool isTutorial = false, isTutorialShopRunning = false, isTutorialTalentRunning = false,
       isTutorialSelectShip = false;

  bool isShopTutorialWorking() const { return isTutorial && isTutorialShopRunning; }
  bool isShopTutorialSelectShip() const { return isTutorial && isTutorialSelectShip; }
  void StartTutorialShop() { isTutorial = isTutorialShopRunning = true; }
  void EndTutorialShop() { isTutorial = isTutorialShopRunning = false; }
  void StartTutorialTalent() { isTutorial = isTutorialTalentRunning = true; }
  void StartTutorialSelectShip() { isTutorial = isTutorialSelectShip = true; }
};

class VelmManager : public OSingeton<VelmManager> {
 public:
  Tutorial tutorial;
  engine::Event<> onLogOut;              // raised after the features' UserLogOutEvent
  std::vector<std::string> logOutOrder;  // classes of features that hear of a log-out first, in this order

  // The account's data has been applied, from the server or from this device.
  static bool isDayReq() { return AccountData::Now().applied; }
  void UserLogOutEvent();
  void Start() override;

 private:
  void SetUp();
  enum class Phase { New, SetUp, LoggedOut } phase = Phase::New;
};

namespace FirstTimeLogin {
int GetFirstTimeLogin();
void SetFirstTimeLogin();      // the battle's tutorial is done
void SetChangeAccountLogin();  // an account from another device: no tutorial
}  // namespace FirstTimeLogin

}  // namespace game
