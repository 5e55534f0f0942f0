/*
 * Deals a drop of cards from two levels of shuffled decks: a deck of group indexes, refilled when
 * its last entry is taken, and inside a group a deck of card positions. SetUp has to run before
 * the first GetNextCardsToDrop, because NextGroup takes the back of the group deck without
 * checking that there is one. Both decks keep their place between drops, so weights even out over
 * several drops rather than within one. The two drone cards are judged against the player's fleet
 * at the moment of the drop.
 */
#include "game/battle/versus/cards/drop_logic.h"

#include "game/app/game_manager.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/player/player.h"
#include "game/core/util/random_utility.h"
#include "game/state/drones/drone_profile.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::versus {

using drones::PlayerDroneGameplayManager;
using GroupSequence = CardDropLogicControlShuffleGroupSequence;

DESCRIBE(CardDropLogicControlShuffleGroupSequence::CardGroup, name, cards, weight, maxCardsInOneDrop);
DESCRIBE(CardDropLogicControlShuffleGroupSequence, numCardsToDrop, cardGroupConfigs, cardSendDroneAttack,
         cardAddDrone, minDroneLifetimeRemainedAllowDropCardSendDroneAttack,
         isAllowDropCardGetDroneWhenFullSlots);

CardRef GroupSequence::CardGroup::GetRandomCard() {
  if (cards.empty()) return {};
  // The counter starts at -1, so the first call deals position 0. With three cards the calls deal
  // 0, 1 and 2; the fourth reaches 3, reshuffles and starts at 0 again. The new order may open
  // with the card that closed the old one.
  if (++sequenceIndexCounter >= std::ssize(shuffledIndexSequence)) {
    shuffledIndexSequence = RandomUtility::GetShuffledIndexArray(static_cast<int>(cards.size()));
    sequenceIndexCounter = 0;
  }
  return cards[shuffledIndexSequence[sequenceIndexCounter]];
}

void GroupSequence::SetUp(int /*randomSeed*/) {
  for (CardGroup& group : cardGroupConfigs) {
    group.shuffledIndexSequence = RandomUtility::GetShuffledIndexArray(static_cast<int>(group.cards.size()));
    group.sequenceIndexCounter = -1;
  }
  RefreshGroupSequence();
}

void GroupSequence::RefreshGroupSequence() {
  cardGroupIndexSequence.clear();
  for (int index = 0; index < std::ssize(cardGroupConfigs); ++index) {
    // Weights 2 and 1 give the deck {0, 0, 1} before the shuffle. A weight of 0 adds nothing, so
    // that group does not come up.
    std::fill_n(back_inserter(cardGroupIndexSequence), cardGroupConfigs[index].weight, index);
  }
  Rules().Shuffle(cardGroupIndexSequence);
}

int GroupSequence::NextGroup() {
  const int index = cardGroupIndexSequence.back();
  cardGroupIndexSequence.pop_back();
  // Refilling here, not on the next call, keeps the deck ready for back() as long as some group
  // has a positive weight.
  if (cardGroupIndexSequence.empty()) RefreshGroupSequence();
  return index;
}

std::vector<CardRef> GroupSequence::GetNextCardsToDrop(int /*randomSeed*/) {
  const bool mayAttack = MayDropDroneAttack(), mayAdd = MayDropAddDrone();
  const auto isKept = [&](CardRef card) {
    return card && (mayAttack || card != cardSendDroneAttack) && (mayAdd || card != cardAddDrone);
  };
  std::vector<int> counts(cardGroupConfigs.size());
  const auto hasRoom = [&](int index) { return counts[index] < cardGroupConfigs[index].maxCardsInOneDrop; };
  // Guards the loop below against running forever: turns of full groups and rejected cards do not
  // add to the drop, so the loop may go on only while some group can still yield a card.
  const auto anyGroupCanGive = [&] {
    for (int index = 0; index < std::ssize(cardGroupConfigs); ++index) {
      const CardGroup& group = cardGroupConfigs[index];
      if (group.weight > 0 && hasRoom(index) && std::ranges::any_of(group.cards, isKept)) return true;
    }
    return false;
  };

  std::vector<CardRef> drop;
  while (std::ssize(drop) < numCardsToDrop && anyGroupCanGive()) {
    const int index = NextGroup();
    if (!hasRoom(index)) continue;
    const CardRef card = cardGroupConfigs[index].GetRandomCard();
    // A rejected card has used up its place in the group's deck and waits for the next shuffle,
    // just as a full group has used up its turn.
    if (!isKept(card)) continue;
    drop.push_back(card);
    ++counts[index];
  }
  return drop;
}

bool GroupSequence::MayDropDroneAttack() const {
  if (!Player::Exists() || !PlayerDroneGameplayManager::Exists()) return false;
  PlayerDroneGameplayManager& fleet = *PlayerDroneGameplayManager::Instance();
  return fleet.CurrentState() && std::ranges::any_of(drones::kSides, [&](drones::Side side) {
           return fleet.At(side).drone && fleet.CurrentState()->GetLifetimeRemained(side) >
                                              minDroneLifetimeRemainedAllowDropCardSendDroneAttack;
         });
}

bool GroupSequence::MayDropAddDrone() const {
  if (!Player::Exists() || !PlayerDroneGameplayManager::Exists()) return false;
  const int shipLevel = ShipDataManager::GetShipLv(GameManager::Instance()->ShipUsingIndex());
  const int slots = drones::SOPlayerDrone::GetNumSlotUnlocked(shipLevel);
  if (slots == 0 || drones::CraftedDronesThatFly().empty()) return false;
  // With three slots unlocked and three drones flying, the card is held back unless the flag
  // allows it.
  return isAllowDropCardGetDroneWhenFullSlots ||
         std::ssize(PlayerDroneGameplayManager::Instance()->Flying()) < slots;
}

}  // namespace game::versus
