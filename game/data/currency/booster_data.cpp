/*
 * Turns booster types and ship numbers into keys of the account's data and reads or changes the
 * numbers under them through DataManager. The changing functions send their request first and
 * raise the matching event afterwards. Both events live in one app-scoped object and carry no
 * value, so a listener has to read the number itself.
 */
#include "game/data/currency/booster_data.h"

#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "game/data/account/data_manager.h"

namespace game::BoosterDataSystem {
namespace {

struct Events {
  engine::Event<> booster, ticket;
};
engine::Scoped<Events> events(engine::Scope::App);

std::string KeyOf(BoosterType type) {
  switch (type) {
    case BoosterType::Power:
      return DBF::POWER_BOOSTER;
    case BoosterType::Super:
      return DBF::SUPER_BOOSTER;
    case BoosterType::Bomb:
      return DBF::BOMB_BOOSTER;
    case BoosterType::Shield:
      return DBF::SHIELD_BOOSTER;
    case BoosterType::ShipDamage:
      return DBF::SHIP_DAMAGE_BOOSTER;
  }
  // Only a value that is no enumerator gets here, such as 0 cast to BoosterType, whose names begin
  // at 1.
  throw std::invalid_argument("there is no such booster");
}

std::string TicketKey(ShipNumber ship) { return engine::Format(DBF::SHIP_TK, ship.value); }
bool HasTickets(ShipNumber ship) { return ship.value >= 2 && ship.value <= 10; }

}  // namespace

engine::Event<>& OnChangeBoosterNumber() { return events->booster; }
engine::Event<>& OnChangeShipTicketNumber() { return events->ticket; }

int BoosterNumber(BoosterType type) { return DataManager::GetDataInt(KeyOf(type)); }
void ChangeBoosterNumber(BoosterType type, int number) {
  DataManager::SendChangeDataAsync(KeyOf(type), number);
  events->booster.Raise();
}
void SetBoosterNumber(BoosterType type, int number) {
  DataManager::SendSetDataAsync(KeyOf(type), number);
  events->booster.Raise();
}

int GetShipTicket(ShipNumber ship) { return DataManager::GetDataInt(TicketKey(ship)); }
void ChangeShipTicket(ShipNumber ship, int number) {
  // For ship 1 or 11 nothing is sent, but the event is raised all the same.
  if (HasTickets(ship)) DataManager::SendChangeDataAsync(TicketKey(ship), number);
  events->ticket.Raise();
}
void SetShipTicket(ShipNumber ship, int number) {
  if (HasTickets(ship)) DataManager::SendSetDataAsync(TicketKey(ship), number);
  events->ticket.Raise();
}

}  // namespace game::BoosterDataSystem
