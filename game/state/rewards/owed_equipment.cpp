/*
 * Splits a reward list by entry: equipment joins a debt kept in a runtime record, and the rest is
 * claimed at once. Saving and the event follow only if equipment was added.
 */
#include "game/state/rewards/owed_equipment.h"

#include "game/data/files/account_file.h"

namespace game::rewards {

DESCRIBE(OwedEquipment, waiting, ordered, ownedBeforeOrder);

OwedEquipment& OwedEquipment::Get() { return LocalSaving::GetFileDataRuntime<OwedEquipment>(); }
void OwedEquipment::Save() const { LocalSaving::Saving(*this); }

engine::Event<>& OwedEquipment::Grown() {
  static engine::Scoped<engine::Event<>> grown(engine::Scope::App);
  return *grown;
}

void ClaimNowOrLater(const Rewards& rewards, ConsumeGemPos reason) {
  OwedEquipment& owed = OwedEquipment::Get();
  Rewards counted;
  for (const RewardBonus& entry : rewards) AddUp(HasEquipment({entry}) ? owed.waiting : counted, entry);
  Claim(counted, reason);
  if (!HasEquipment(rewards)) return;
  // Save comes before Raise, so a listener runs after the debt was handed to LocalSaving.
  owed.Save();
  OwedEquipment::Grown().Raise();
}

}  // namespace game::rewards
