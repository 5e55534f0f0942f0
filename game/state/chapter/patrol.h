// The patrol earns for the chapter mode while the game runs. Its time is kept on the device until a claim.
#pragma once

#include "game/core/singletons.h"
#include "game/state/rewards/gift_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::chapter {

struct NewRewardFloat {
  rewards::NewCurrency reward = rewards::NewCurrency::Gold;
  float amount = 0;  // for each step
};

class PatrolManager : public TSingleton<PatrolManager> {
 public:
  static constexpr int kStep = 10;  // real seconds

  std::vector<NewRewardFloat> listReward;

  static int Timer();                                 // seconds
  std::vector<rewards::NewReward> GetReward() const;  // what has accrued, rounded down
  int PerHour(rewards::NewCurrency currency) const;
  // Pays it, and the time begins anew. Returns what goes to the wallet: all but the experience.
  std::vector<rewards::GiftData> Claim();

  void StartTimer();         // goes on from the stored time; a first step is earned at once
  static void ResetTimer();  // what has accrued goes with the time

  void Start() override { StartTimer(); }

 private:
  engine::Routine IncreaseEach10Min();

  engine::RunningRoutine counting;
};

}  // namespace game::chapter
