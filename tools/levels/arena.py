#!/usr/bin/env python3
"""The arena's levels, assets/levels/stages/pvp, and the table that a match draws its thirty turns from, assets/config/PvPData.json.

A match has five tiers of five turns and a boss. Level L holds the turns of tier L, four candidates for each place, all about as long
as each other. Matches are played on HARD, which adds to these numbers.
"""
import json
import pathlib

import campaign
from campaign import BOMB, HEALING, POWER, SUPER, set_strength, stage, supply, write_turn

# For each tier: the campaign's stage that it is as strong as, its cast, and the candidates of its five places.
TIERS = [
    (6, "stinger wasp mantis moth", ["wings arrow ring curtain", "wheel heart diamond snake+picket", "golden golden golden golden",
                                     "arrow+divers wheel+snake guards+rain wings+picket", "heart+tortoise curtain+ram ring+scarab diamond+rocks"]),
    (9, "crab hammer drill anvil", ["march eight wheels cross", "wings+hornet ring+sparks arrow+rockets ambush+picket", "golden+snake golden+ring golden+wings golden+divers",
                                    "guards+gazer wheel+hornet march+tortoise eight+ram", "diamond+sparks cross+picket heart+gazer curtain+scarab"]),
    (13, "prism orbiter shard stinger", ["fort diamond+snake wheels+rain cross+divers", "curtain+frost eight+dart arrow+bastion ring+crystals", "golden+wheel golden+arrow golden+heart golden+eight",
                                         "heart+medic wheels+frost march+dart guards+bastion", "fort+gazer cross+crystals diamond+stars eight+hornet*2"]),
    (18, "jelly moth orbiter mantis", ["skull hunters+snake drifters+wheel fort+rain", "wheel+nautilus eight+manta arrow+venom ring+spitter", "golden+fort golden+cross golden+wheels golden+march",
                                       "heart+lotus wings+hydra curtain+oil skull+gazer", "wheels+nautilus cross+venom diamond+hydra march+spitter"]),
    (24, "drill hammer wasp anvil", ["crown sappers+wheel skull+snake wheels+divers", "march+howitzer curtain+embers eight+brooder ring+flea", "golden+crown golden+skull golden+sappers golden+diamond",
                                     "fort+mortar wheel+lasers guards+phalanx arrow+hive", "crown+howitzer cross+embers wheels+flea skull+brooder"]),
]
DROPS = [[POWER, POWER], [POWER, POWER], [SUPER, POWER], [POWER, BOMB], [POWER, HEALING]]  # by place
# For each tier: the campaign's bosses, by their place in it, and a captain with its escort.
BOSSES = [((1, 2), "warden+snake"), ((3, 4), "veteran+wheel"), ((5, 6), "aegis+diamond"), ((7, 8), "blight+wheels"), ((9, 10), "juggler+fort")]
BOSS_SHARE = 0.5  # of the campaign's hit points: the clock is running
KNOWN = {*campaign.FORMATIONS, *campaign.SPECIALS, *campaign.TRAPS, *campaign.CAPTAINS, "golden"}


def boss_entry(place, strength):
    data = campaign.boss(place, strength)["bossData"]
    return {"TurnType": 1, "BossIndex": data["bossIndex"], "Hp": round(data["hp"] * BOSS_SHARE), "Dmg": data["damage"], "Type": data.get("bossType", 0)}


def main():
    places, tiers, special = {}, {}, []
    for tier, ((strength, cast, candidates), (bosses, captain)) in enumerate(zip(TIERS, BOSSES), 1):
        cast, turns = cast.split(), []
        for place, texts in enumerate(candidates):
            set_strength(strength, min(1, (tier - 1) + place / 5))
            for i, text in enumerate(texts.split()):
                places.setdefault(6 * (tier - 1) + place, []).append({"L": tier, "W": len(turns)})
                turns.append(supply(write_turn(text, cast[i:] + cast[:i], (-1) ** i, tier // 3, set(KNOWN)), *DROPS[place]))
        stage(f"pvp/{tier}", turns)
        special.append(write_turn(captain, cast, 1, tier // 3, set(KNOWN)) | {"showWaring": True})
        tiers[tier] = [boss_entry(place, strength) for place in bosses] + [{"turnSpecialIndex": tier - 1, "hpTurnMultiply": 1.25}]
    stage("pvp/special", special)

    def rows(lists):
        return ",\n".join(f'    "{key}": {json.dumps(value)}' for key, value in lists.items())

    ranges = [{"Index": 0, "CPfrom": 0, "CPto": 1000000, "HpMutiply": 1, "AtkMutiply": 1, "WinPoint": 20, "LostPoint": -10}]
    text = (f'{{\n  "class": "PvPData",\n  "TurnRangeDict": {{ "0": {{\n{rows(places)}\n  }} }},\n'
            f'  "TurnSpecialDict": {{ "0": {{\n{rows(tiers)}\n  }} }},\n  "WaveConfigs": {json.dumps(ranges)}\n}}\n')
    table = pathlib.Path(__file__).parents[2] / "assets/config/PvPData.json"
    if not table.exists() or json.loads(table.read_text()) != json.loads(text):  # its layout is the formatter's
        table.write_text(text)


if __name__ == "__main__":
    main()
