// The account's boosters and ship tickets.
#pragma once

#include "engine/event/event.h"
#include "game/data/currency/booster_type.h"
#include "game/data/ship_id.h"

namespace game::BoosterDataSystem {

int BoosterNumber(BoosterType type);
inline int PowerNumber() { return BoosterNumber(BoosterType::Power); }
inline int SuperNumber() { return BoosterNumber(BoosterType::Super); }
inline int BombNumber() { return BoosterNumber(BoosterType::Bomb); }
inline int ShieldNumber() { return BoosterNumber(BoosterType::Shield); }
inline int ShipdamageNumber() { return BoosterNumber(BoosterType::ShipDamage); }
void ChangeBoosterNumber(BoosterType type, int number);  // adds it
void SetBoosterNumber(BoosterType type, int number);

// Ships 2 to 10 have tickets; the first one flies without.
int GetShipTicket(ShipNumber ship);
void ChangeShipTicket(ShipNumber ship, int number);
void SetShipTicket(ShipNumber ship, int number);

engine::Event<>& OnChangeBoosterNumber();
engine::Event<>& OnChangeShipTicketNumber();

}  // namespace game::BoosterDataSystem
