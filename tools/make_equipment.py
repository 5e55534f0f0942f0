#!/usr/bin/env python3
"""Writes the long tables of assets/config/equipment/ from the short ones here. Run it after changing them."""
import json
import pathlib
import re
import subprocess

ROOT = pathlib.Path(__file__).resolve().parent.parent
RARITIES, HIGHEST_LEVEL = 7, 80

# Each type's first stat, and its designs: four lines that change their name as their rarity rises, then the set item.
DESIGNS = {
    ("Weapon", "AttackDmg"): ["ThunderCannon BattleCannon TopazCannon ChampionCannon", "FireRocket FrozenRocket ReaperRocket ChampionRocket",
                              "LaserGun AquaGun LycarusGun ChampionGun", "BlastBomb ExtraBomb MegaBomb ChampionBomb", "WinterWyvernRocket"],
    ("CoreEnergy", "AttackDmg"): ["BlueEnergy OceanEnergy SkyEnergy ChampionEnergy", "YellowEnergy LightEnergy ThunderEnergy ChaosEnergy",
                                  "GreenEnergy PlantEnergy PoisonEnergy DemoniteEnergy", "RedEnergy LavaEnergy MeteoriteEnergy SolarEnergy",
                                  "WinterWyvernCoreEnergy"],
    ("Armor", "HP"): ["IronArmor BattleArmor ShineguardArmor ChampionArmor", "ShadowsteelArmor TitaniumArmor SIGMetalArmor ChaosArmor",
                      "BluestinArmor OsmiumArmor ForciumArmor DemoniteArmor", "MetanArmor PlatinumArmor UltraArmor ChallengeArmor",
                      "WinterWyvernArmor"],
    ("Chip", "HP"): ["LifeChip VampiricChip LuckyChip ChampionChip", "GuardChip ProtectionChip ForceChip ChaosChip",
                     "RageChip PowerChip CriticalChip DemoniteChip", "RogueChip MegaChip SolarChip InfinityChip", "WinterWyvernChip"],
}
# The first stat of each line at level 1 of a common item. Each rarity adds as much again.
BASES = {"Weapon": (10, 11, 9, 12, 13), "CoreEnergy": (6, 7, 5, 8, 9), "Armor": (24, 22, 20, 26, 30), "Chip": (16, 14, 12, 18, 20)}
# From epic on an item has a second stat: the weaker its line's first one, the more.
SECOND = {"Weapon": ("HP", (5, 4, 6, 3, 6)), "CoreEnergy": ("HP", (8, 6, 10, 4, 10)), "Armor": ("Armor", (3, 4, 5, 2, 5)),
          "Chip": ("AttackDmg", (2, 3, 4, 1, 4))}
PER_LEVEL = {"AttackDmg": 1, "HP": 2}  # of the first stat, for each step of rarity

TIMED = ("AfterTime", "ByTime", "SpawnRocket")
CONDITIONAL = ("When", "KillEnemyRestoreHP")
PERIOD_OF_REPAIR = 10  # seconds

# First id of a type's block, then a line for each rarity from rare on: skill, worst and best roll at tier A, and what
# each tier adds to both. An active skill stands once, since a second one on the ship would replace it.
# A skill's sentence is "modifier-SKILL" in assets/texts/ships.json.
MODIFIERS = {
    ("Weapon", 1): """
        IncreaseDmg 4 10 3, IncreaseCritDmg 4 10 3, IncreaseDmgBoosterBomb 8 16 4, IncreaseDmgDrone 3 7 2,
        IncreaseDmg 10 20 5, IncreaseCritRate 1 3 1, BreakShield 2 5 1,
        IncreaseDmg 20 36 8, IncreaseCritDmg 12 24 6, IncreaseDmgWhenKillEnemy 2 5 1,
        IncreaseCritRate 3 6 1, SpawnRocket 12 9 -1,
        IncreaseDmg 40 70 15, KillImmediatelyNonBossWhenHPLow 6 12 2,
        KillImmediatelyBossWhenHPLow 4 8 1""",
    ("CoreEnergy", 101): """
        IncreaseDmg 3 8 2, IncreaseHP 8 20 6, IncreaseDroneTime 4 10 3, IncreaseDmgDrone 4 10 3,
        IncreaseDmg 8 16 4, IncreaseDroneDrop 6 14 4, RestoreHPWhenPickedPower 4 10 3,
        IncreaseDmgDrone 12 22 5, IncreaseCritDmg 10 20 5, IncreaseDroneTime 12 22 5,
        IncreaseDmg 26 46 10, DropPowerAfterTime 90 70 -5,
        IncreaseDmgDrone 26 44 9, IncreaseStartPower 1 2 0,
        DropSuperAfterTime 120 96 -8""",
    ("Armor", 201): """
        IncreaseHP 12 28 8, IncreaseArmor 2 6 2, IncreaseEffectivenessHPBooster 6 14 4, IncreaseArmorWhenRevive 6 14 4,
        IncreaseHP 30 60 15, IncreaseTimeShieldBooster 1 2 1, IncreaseArmorWhenMeetBoss 4 10 3,
        IncreaseHP 60 110 25, IncreaseArmorWhenKillEnemy 1 3 1, RestoreHPWhenMeetBoss 6 14 4,
        MakeVirtualShield 6 14 4, RestoreHPByTime 3 7 2,
        IncreaseHP 130 220 45, MakeVirtualShield 16 28 6,
        MakeShieldWhenHPLow 3 5 1""",
    ("Chip", 301): """
        IncreaseHP 8 20 6, IncreaseDmg 3 7 2, IncreaseBoosterDrop 4 10 3, IncreaseStoneDrop 1 2 1, IncreaseEffectivenessHPBooster 5 11 3,
        IncreaseCritRate 1 3 1, IncreaseDroneDrop 6 14 4, IncreaseArmor 2 6 2, IncreaseDmgBoosterBomb 16 30 7,
        KillEnemyRestoreHP 6 14 4, IncreaseBoosterDrop 12 22 5, IncreaseCritDmg 10 20 5,
        DropHPBoosterAfterTime 90 70 -5, IncreaseStoneDrop 3 6 1,
        IncreaseCritRate 4 8 2, DropRandomShipAfterTime 100 76 -6,
        DropRandomBoosterAfterTime 70 50 -5""",
}


def stats(item_type, first, line, rarity):
    infos = [{"baseValue": first, "base": BASES[item_type][line] * (rarity + 1), "add": PER_LEVEL[first] * (rarity + 1)}]
    if rarity >= 2:
        second, bases = SECOND[item_type]
        infos.append({"baseValue": second, "base": bases[line] * rarity, "add": rarity // 2})
    return infos


def items():
    for (item_type, first), lines in DESIGNS.items():
        # In the order of their values: the three plain lines take turns.
        lines = [line.split() for line in lines]
        order = [(line, lines[line][step]) for step in range(4) for line in range(3)] + [(line, name) for line in (3, 4) for name in lines[line]]
        for line, name in order:
            yield {"itemName": name, "itemNameStr": re.sub(r"(?<=.)(?=[A-Z][a-z])", " ", name).replace("Core Energy", "Core"), "itemType": item_type,
                   "icon": f"items/{name}", "infoContainer": [stats(item_type, first, line, rarity) for rarity in range(RARITIES)]}


def modifiers():
    for (item_type, first), block in MODIFIERS.items():
        for place, entry in enumerate(block.split(",")):
            skill, *numbers = entry.split()
            worst, best, step = map(int, numbers)
            kind = "ActiveByTime" if skill.endswith(TIMED) else "ActiveByRequire" if any(word in skill for word in CONDITIONAL) else "Passive"
            period = [[PERIOD_OF_REPAIR] * 2] if skill == "RestoreHPByTime" else []
            tiers = {f"infoTier{name}": period + [[worst + step * tier, best + step * tier]] for tier, name in enumerate(("A", "S", "SS", "SSS"))}
            yield {"modifierID": first + place, "itemModifierType": item_type, "itemSkillType": skill, "skillType": kind, "decs": {"key": f"modifier-{skill}"}, **tiers}


def costs():
    return {"columns": ["gold", "recipe"], "rows": [[250 * level, 1 + level // 4] for level in range(1, HIGHEST_LEVEL)]}


def main():
    folder = ROOT / "assets/config/equipment"
    folder.mkdir(exist_ok=True)
    tables = {"items": {"class": "ItemTable", "items": list(items())}, "modifiers": {"class": "ModifierTable", "modifiers": list(modifiers())},
              "upgrade_costs": {"class": "UpgradeCostTable", "costs": costs()}}
    for name, table in tables.items():
        (folder / f"{name}.json").write_text(json.dumps(table))
    subprocess.run([ROOT / "tools/format_json.py"], check=True)


if __name__ == "__main__":
    main()
