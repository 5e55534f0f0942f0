#!/usr/bin/env python3
"""A word for each captain, and its page in the Gallery.

    turn(special=[warden((0, 3.8), hp=9000, rank=1, life=25)])

Each word takes the place where the captain comes to rest, `hp`, `damage`, `rank` (0 to 2: its fire level), `life`
(seconds until it leaves), `first` (seconds between its transformation and its first skill), and what `enemy` of
waves.py takes. A further kind needs its template in the chapter's `captainEnemies` and one row here.
"""
from specials import CAPTAIN, WAITS
from waves import duration, enemy, leave, level, turn

TURRETS = 3  # they come first in `captainEnemies`
KINDS = []


def kind(name, trick, skills=None, levels=(0, 1, 2), habits=lambda life: {}):
    """One with a number of `skills` draws from all of them; the others read their fire level in that number's place."""
    place = TURRETS + len(KINDS)

    def word(slot, hp=6000, damage=12, rank=0, life=24, first=0.4, **how):
        made = enemy("stinger", slot, hp=hp, damage=damage, **({"speed": 3.5, "then": WAITS} | habits(life) | how))
        made["baseData"] |= {"enemyType": CAPTAIN, "skinIndex": place, "otherDatas": [levels[rank], life, first],
                             "extendDatas": [skills or rank]}
        return made
    KINDS.append((name, trick, word))
    return word


warden = kind("warden", "Stands still to fire salvos and homing rockets", 4)
dynamo = kind("dynamo", "Spins a net of lightning where you have been", 5)
blight = kind("blight", "Its spores burst, and its acid stays", 3)
aegis = kind("aegis", "The more it is hurt, the longer it shields itself", 3)
reaper = kind("reaper", "Leave the middle when it raises its scythes", 4)
juggler = kind("juggler", "Its wheels grow, and its bombs hunt you", 4)
ripsaw = kind("ripsaw", "Charges from edge to edge")
# It has no skills and no life time of its own: it sails down the screen with its cargo.
galleon = kind("galleon", "Unarmed, but its cargo bursts",
               habits=lambda life: {"then": leave(life * 0.6), "volley": [16, 1, 2.4], "drops": 100})
chrysalis = kind("chrysalis", "Half dead, it breaks out of its shell; it never leaves")
veteran = kind("veteran", "Goes through all its guns in turn", levels=(0, 2, 4))  # its life time is its template's


def main():
    for number, (name, trick, word) in enumerate(KINDS, 1):
        level(f"captains/{number:02}_{name}", f"{name.capitalize()}: {trick}",
              [duration(60, turns=[turn(special=[word((0.6, 3.6), hp=2400, rank=rank)], timeout=60)]) for rank in range(3)])


if __name__ == "__main__":
    main()
