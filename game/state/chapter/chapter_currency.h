// The chapter mode's wallet. It is apart from the account's currencies and belongs to the device.
//
//   if (isEnough(CurrencyType::Energy, 5)) Change(CurrencyType::Energy, -5);
//   actChange(CurrencyType::Gold).Add(this, &TopBar::ShowGold);
//
// Below its cap energy grows by one every five minutes, also while the game is closed. Rewards and purchases
// may take it above the cap.
#pragma once

#include "engine/event/event.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

using rewards::CurrencyType;

namespace ChapterCurrency {

constexpr int kEnergyCap = 30;
constexpr int maxTime = 300;  // seconds for one point of energy

// Loads the wallet and grants the energy of the time away. Happens once, at the latest with the first use.
void Create();

int Get(CurrencyType type);
inline bool isEnough(CurrencyType type, int num) { return Get(type) >= num; }
// Saves at once. Nothing bounds it: who spends asks isEnough first.
void Change(CurrencyType type, int num);
engine::Event<int, int>& actChange(CurrencyType type);  // the new balance and the change

int recoverSecond();  // until the next point of energy; 0 while none is on its way
inline bool isRecoverTime() { return recoverSecond() > 0; }

// The two ways to more energy.
constexpr int kRefillPrice = 100, kRefillByGem = 15, kRefillByVideo = 5;
bool BuyEnergyByGem();  // false, and nothing changes, without enough crystal
// The energy comes when the video has been watched, whether or not anybody still waits to hear of it.
void WatchVideoForEnergy(engine::Callback<> gained = {});

}  // namespace ChapterCurrency
}  // namespace game::chapter
