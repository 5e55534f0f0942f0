// When its scene starts, it sets balances below zero to zero, on the server too, and downloads the worlds
// that are still missing. A balance may be below zero while something is still to be paid, and is then left
// alone.
#include "engine/platform/device.h"
#include "game/data/account/account_data.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/ui/kit/downloads/download_manager.h"

namespace game {

class KtHotFixData : public engine::Component {
 public:
  void Start() override {
    ClampValueDatas();
    AutoDownloadMoreAssets();
  }

  void ClampValueDatas() {
    const LocalBehaviourCaching& open = AccountData::Now().changes;
    if (!open.orders.empty() || std::ranges::any_of(open.All(), &Change::IsCost)) return;
    constexpr int kLastClampedShip = 7;
    using namespace BoosterDataSystem;
    using namespace CurrencyDataSystem;
    for (const auto& [item, balance] :
         {std::pair{RewardItem::Energy, Energy()}, {RewardItem::Gem, Gem()}, {RewardItem::Gold, Gold()}}) {
      if (balance < 0) ChangeCurrency(item, -std::max(balance, -INT_MAX));
    }
    for (const BoosterType type :
         {BoosterType::Bomb, BoosterType::Shield, BoosterType::Power, BoosterType::Super}) {
      if (BoosterNumber(type) < 0) SetBoosterNumber(type, 0);
    }
    for (int ship = 2; ship <= kLastClampedShip; ++ship) {
      if (GetShipTicket(ShipNumber(ship)) < 0) SetShipTicket(ShipNumber(ship), 0);
    }
  }

  void AutoDownloadMoreAssets() {
    if (!engine::Device::Get().Online()) return;
    engine::LogInfo("==============START AUTO DOWNLOAD ASSETS===============");
    kit::DownloadAssetDependencyManager::Instance()->DownloadAllAssetSilientAsync(
        {&engine::App(),
         [] { engine::LogInfo("===============AUTO DOWNLOAD ASSETS DONE!==============="); }});
  }
};
DESCRIBE(KtHotFixData, ClampValueDatas, AutoDownloadMoreAssets);

}  // namespace game
