// Which special packs are on offer, and whether each can be bought now. A pack's record is kept in the
// account's data under its product name, so that one that was bought stays so on every device.
//
//   if (InappPackReqManager::Instance()->isZarnPackActive(ShopID::bosspack2)) ...
//   CanvasPopup::instance()->Show("ShowDialogZarnPackInHome", OfferChoice{ShopID::bosspack2});
#pragma once

#include <map>

#include "game/app/hub.h"
#include "game/core/time/network_clock.h"
#include "game/data/ship_id.h"
#include "game/state/shop/store/shop_id.h"

namespace game::shop {

// What the offer dialog is opened with: a starter pack, a Zarn (boss) pack or the frozen pack.
struct OfferChoice {
  ShopID pack = ShopID::frozenpack;
};

struct ZarnPack {
  ShopID shopID;
  int level;  // of its boss in the campaign
};
inline constexpr ZarnPack kZarnPacks[] = {
    {ShopID::bosspack1, 5},  {ShopID::bosspack2, 15}, {ShopID::bosspack3, 30}, {ShopID::bosspack4, 40},
    {ShopID::bosspack5, 50}, {ShopID::bosspack6, 60}, {ShopID::bosspack7, 70}, {ShopID::bosspack8, 80}};
int ZarnIndexOf(ShopID pack);  // -1 for any other product
std::optional<ShipIndex> ShipSoldBy(ShopID pack);

enum class EInappPackReq { none, passworld, passboss, loginday, passCampaignLevel, stone };

struct InappActiveCondition {
  EInappPackReq eInappPackReq = EInappPackReq::none;
  int value = 0;
};

struct InAppPackConfig {
  ShopID shopID = ShopID::None;
  InappActiveCondition inappActiveCondition;
  DateTime timeActive, timeOut;
  int timeBuyTotal = 0, timeBuyLimit = 1;
  bool isPassShowHomeCondition = false;  // it may be advertised once on the home screen
};

struct InAppPackDynamicData {
  bool iA = false;    // on offer
  bool iBA = false;   // can be bought now
  int tBT = 0;        // purchases so far
  bool iSHD = false;  // needs no advertisement (any more)
  DateTime timeOut = {};

  void SetTotalBuy() { ++tBT; }
  void onDeactive() { iA = iBA = false; }
};

// Whatever changes a record saves it. A pack without a record is ignored.
class InappPackList {
 public:
  std::vector<InAppPackConfig> inAppPackConfigs;
  std::map<ShopID, InAppPackDynamicData> dictInappPackDynamicData;

  void CreateData();       // the configurations, and new or stored records
  void NewHardConfig();    // only the configurations
  void NewDynamicData();   // writes a new account's records over those that are stored
  void LoadDynamicData();  // the account's records; defaults for those that it lacks
  InAppPackConfig* GetPackConfig(ShopID pack);
  InAppPackDynamicData RecordOf(ShopID pack) const;  // an inactive one if there is none

  void BuyPack(ShopID pack);
  void onExpiredPack(ShopID pack);
  void ShowHomeDone(ShopID pack);
  void onActiveStarterPack(ShopID pack);
  void onActiveZarnPack(ShopID pack);
  void onActiveFrozenPack(ShopID pack);
  void SaveOneDynamicDataPack(ShopID pack) const;
  void SaveAllDynamicDataPack() const;
  void Clear() { dictInappPackDynamicData.clear(); }

 private:
  void Change(ShopID pack, const std::function<void(InAppPackDynamicData&)>& change);
};

class InappPackReqManager : public TSingleton<InappPackReqManager>, public AccountFeature {
 public:
  using Statuses = std::vector<ButtonPackStatus>;

  InappPackList inappPackData;

  // Does nothing for an account without records whose data the server has not sent: it may not be new.
  void Init() override;
  void UserLogOutEvent() override {
    starting.Stop();
    inappPackData.Clear();
  }
  void StartFromAccountData();
  bool getAvail() const { return isAvail; }

  void CheckInappStarterPack(int level);  // acts on level 20, and on -1 for a login
  void CheckInappZarnPack();
  void CheckInappFrozenPack();
  void CheckDailyPack();
  void OwnShip(ShipIndex ship);

  Statuses GetStarterPackIndexActive() const { return StatusesOf(EInappPackReq::passworld); }
  Statuses GetZarnPackIndexActive() const { return StatusesOf(EInappPackReq::passboss); }
  Statuses GetStonePackIndexActive() const { return StatusesOf(EInappPackReq::stone); }
  Statuses GetDailySaleIndexActive() const;

  bool isZarnPackActive(ShopID pack) const { return isAvail && inappPackData.RecordOf(pack).iA; }
  ShopID GetPackShowHome();  // marks it as shown; None if there is none
  bool isFrozenPackHeaderSessionShow() const { return inappPackData.RecordOf(ShopID::frozenpack).iBA; }
  bool isFrozenPackBuyAvail() const;
  int FrozenPackLeft() const;  // seconds until its offer ends

  void Created() override;

 private:
  engine::Routine IEInit();
  Statuses StatusesOf(EInappPackReq kind) const;

  bool isAvail = false;
  engine::RunningRoutine starting;
};

// Each stone pack is cheaper once, for an hour, from when the shop is first led to it.
namespace StoneFlashSale {
void StartIfDue(ShopID pack);
int SecondsLeft(ShopID pack);  // 0 unless it is running
}  // namespace StoneFlashSale

}  // namespace game::shop
