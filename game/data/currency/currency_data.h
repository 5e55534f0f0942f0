// Balances, and the one way in which anything countable is granted or paid.
//
//   CurrencyDataSystem::ChangeCurrency(RewardItem::Gem, -50, ConsumeGemPos::BUY_SPIN);
//
// Gold, stones and energy never go negative: a change that would do so does nothing. Higher rooms register
// handlers for their own rewards:
//
//   static const RewardHandler spins(RewardItem::SpinTicket, &SpinManager::ChangeSpinTicket);
#pragma once

#include <functional>

#include "game/data/currency/consume_gem_pos.h"
#include "game/data/currency/currency_events.h"

namespace game {

class RewardHandler {
 public:
  RewardHandler(RewardItem item, std::function<void(int value)> grant);
  static const RewardHandler* Of(RewardItem item);
  const std::function<void(int value)> grant;
};

namespace CurrencyDataSystem {

int Gold();
int Gem();
int Energy();
int ChaosCore();
void SetChaosCore(int value);  // local only: the server knows it already
void PayChaosCores(int cost);
int RepairTool();
std::string STONE(int number);  // the key of its balance; 1 to 10
int GetStone(int number);
int GetRecipe(ItemType type);
inline bool isBuyAvailbleByCrystal(int price) { return Gem() >= price; }
inline bool isBuyAvailbleByGold(int price) { return Gold() >= price; }

void ChangeGold(int value);
void OnSuccessChangeGold(int value);  // tells the listeners
void ChangeGem(int value, ConsumeGemPos pos);
void ChangeStone(int number, int value);
void ChangeStone(RewardItem stone, int value);  // the first one for an item that is no stone
void ChangeEnergy(int value);                   // also adds what has come back
void SetEnergy(int value);
void ChangeRepice(ItemType type, int value);
int& LastEnergyConsume();  // energy taken by the latest spending

// A point of energy comes back every five minutes, up to the maximum: how many have since its last change.
constexpr int kSecondsPerEnergy = 300;
int RecoveredEnergy();
inline int SpendableEnergy() { return Energy() + RecoveredEnergy(); }

// Grants or spends an item. One without a handler logs an error, unless it is display-only (IsOnlyShown).
void ChangeCurrency(RewardItem item, int value, ConsumeGemPos pos = ConsumeGemPos::NONE);
bool IsOnlyShown(RewardItem item);
int GetCurrency(RewardItem item);                      // 0 for what has a screen of its own
bool CheckEnoughCurrency(RewardItem item, int value);  // a cost is negative

}  // namespace CurrencyDataSystem
}  // namespace game
