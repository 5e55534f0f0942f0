// The designs of ship equipment. Each type has a block of thirty values: four triples that are one design
// each in rising rarities, then a second family of four, then the set item. The values are saved.
#pragma once

#include "game/data/currency/reward_item.h"

namespace game::ships {

enum class ItemName {
  Null = 0,
  ThunderCannon = 1,
  FireRocket,
  LaserGun,
  BattleCannon,
  FrozenRocket,
  AquaGun,
  TopazCannon,
  ReaperRocket,
  LycarusGun,
  ChampionCannon,
  ChampionRocket,
  ChampionGun,
  BlastBomb,
  ExtraBomb,
  MegaBomb,
  ChampionBomb,
  WinterWyvernRocket = 20,
  BlueEnergy = 31,
  YellowEnergy,
  GreenEnergy,
  OceanEnergy,
  LightEnergy,
  PlantEnergy,
  SkyEnergy,
  ThunderEnergy,
  PoisonEnergy,
  ChampionEnergy,
  ChaosEnergy,
  DemoniteEnergy,
  RedEnergy,
  LavaEnergy,
  MeteoriteEnergy,
  SolarEnergy,
  WinterWyvernCoreEnergy = 50,
  IronArmor = 61,
  ShadowsteelArmor,
  BluestinArmor,
  BattleArmor,
  TitaniumArmor,
  OsmiumArmor,
  ShineguardArmor,
  SIGMetalArmor,
  ForciumArmor,
  ChampionArmor,
  ChaosArmor,
  DemoniteArmor,
  MetanArmor,
  PlatinumArmor,
  UltraArmor,
  ChallengeArmor,
  WinterWyvernArmor = 80,
  LifeChip = 91,
  GuardChip,
  RageChip,
  VampiricChip,
  ProtectionChip,
  PowerChip,
  LuckyChip,
  ForceChip,
  CriticalChip,
  ChampionChip,
  ChaosChip,
  DemoniteChip,
  RogueChip,
  MegaChip,
  SolarChip,
  InfinityChip,
  WinterWyvernChip = 110,
  NoviceWings = 121,
  Wings1,
  Wings2,
  Wings3,
  Wings4,
  Wings5,
  Wings6,
  Wings7,
  Wings8,
  Wings9,
  ChargerCore = 151,
  DeflectorCore,
  SubzeroCore,
  GalacticCore,
  MissileCore,
  PlasmaCore,
  RevivalCore,
  DivineCore,
  HunterCore,
  SummonCore,
};
ENUM_NAMES(ItemName, Null, ThunderCannon, FireRocket, LaserGun, BattleCannon, FrozenRocket, AquaGun,
           TopazCannon, ReaperRocket, LycarusGun, ChampionCannon, ChampionRocket, ChampionGun, BlastBomb,
           ExtraBomb, MegaBomb, ChampionBomb, WinterWyvernRocket, BlueEnergy, YellowEnergy, GreenEnergy,
           OceanEnergy, LightEnergy, PlantEnergy, SkyEnergy, ThunderEnergy, PoisonEnergy, ChampionEnergy,
           ChaosEnergy, DemoniteEnergy, RedEnergy, LavaEnergy, MeteoriteEnergy, SolarEnergy,
           WinterWyvernCoreEnergy, IronArmor, ShadowsteelArmor, BluestinArmor, BattleArmor, TitaniumArmor,
           OsmiumArmor, ShineguardArmor, SIGMetalArmor, ForciumArmor, ChampionArmor, ChaosArmor,
           DemoniteArmor, MetanArmor, PlatinumArmor, UltraArmor, ChallengeArmor, WinterWyvernArmor, LifeChip,
           GuardChip, RageChip, VampiricChip, ProtectionChip, PowerChip, LuckyChip, ForceChip, CriticalChip,
           ChampionChip, ChaosChip, DemoniteChip, RogueChip, MegaChip, SolarChip, InfinityChip,
           WinterWyvernChip, NoviceWings, Wings1, Wings2, Wings3, Wings4, Wings5, Wings6, Wings7, Wings8,
           Wings9, ChargerCore, DeflectorCore, SubzeroCore, GalacticCore, MissileCore, PlasmaCore,
           RevivalCore, DivineCore, HunterCore, SummonCore);

enum class EquipmentWeaponType { Cannon, Rocket, Gun, Bomb };
ENUM_NAMES(EquipmentWeaponType, Cannon, Rocket, Gun, Bomb);
enum class EquipmentSetName { None, WinterWyvern };
ENUM_NAMES(EquipmentSetName, None, WinterWyvern);

// The four types that a ship wears, one of each.
inline constexpr ItemType kWornTypes[] = {ItemType::Weapon, ItemType::CoreEnergy, ItemType::Armor,
                                          ItemType::Chip};

// The server knows no names, only a sub type (0 to 2, 3 for the second family, 50 for the set), a rarity and
// a type from 0. Null if they name no design.
ItemName ConvertToItemName(int sT, int r, int t);
ItemType ConvertToItemType(int t);              // Weapon for an unknown one
ItemName GetItemNameNEW(ItemType type, int r);  // of the second family
int GetOffsetByRarity(int r);                   // which of the four designs of a line a rarity has
int CalculateSubType(int sT, int r);            // the place in its type's block, from 0
EquipmentSetName InsideEquipmentSet(ItemName name);
EquipmentWeaponType GetWeaponType(ItemName name);  // Cannon for what is no weapon

}  // namespace game::ships
