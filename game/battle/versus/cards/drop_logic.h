// Which cards a drop offers.
#pragma once

#include "game/battle/versus/cards/card.h"

namespace game::versus {

class CardDropLogicControl : public Component {
 public:
  static constexpr int kNoSeed = -1;  // draw from the rules' random source

  virtual void SetUp(int randomSeed) = 0;
  virtual std::vector<CardRef> GetNextCardsToDrop(int randomSeed) = 0;
};

// Groups come up in a shuffled sequence, each as often as its weight says, and each deals all its cards
// before it repeats one. The two drone cards are passed over while they would be of no use.
class CardDropLogicControlShuffleGroupSequence : public CardDropLogicControl {
 public:
  struct CardGroup {
    std::string name;
    std::vector<CardRef> cards;
    int weight = 1;
    int maxCardsInOneDrop = 9;
    std::vector<int> shuffledIndexSequence = {};
    int sequenceIndexCounter = -1;

    CardRef GetRandomCard();
  };

  int numCardsToDrop = 3;
  std::vector<CardGroup> cardGroupConfigs;
  CardRef cardSendDroneAttack, cardAddDrone;
  float minDroneLifetimeRemainedAllowDropCardSendDroneAttack = 5;
  bool isAllowDropCardGetDroneWhenFullSlots = false;

  // It takes no notice of a seed.
  void SetUp(int randomSeed) override;
  // Fewer than `numCardsToDrop` only if the groups have no more to give.
  std::vector<CardRef> GetNextCardsToDrop(int randomSeed) override;

 private:
  void RefreshGroupSequence();
  int NextGroup();
  bool MayDropDroneAttack() const;
  bool MayDropAddDrone() const;

  std::vector<int> cardGroupIndexSequence;  // dealt from its end
};

}  // namespace game::versus
