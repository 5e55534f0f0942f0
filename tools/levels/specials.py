#!/usr/bin/env python3
"""A word for each special enemy, and its page in ./play --scene TestSpecial.

    turn(formation("crab", row(4, 3)), special=[medic((0, 4.4), hp=2400), dart((-2, 5), rank=1, delay=2)])

Each word takes the place where the enemy comes to rest, `hp`, `damage`, `rank` (0 to 2), `first` (seconds before its
first attack), and what `enemy` of waves.py takes. The rank is the difficulty of the newer kinds; the older ones get
harder numbers by it. A further kind needs its template in the chapter's `specialEnemies` and one row here.
"""
from waves import duration, enemy, formation, level, roam, row, turn

BELOW_THE_BAR = {"offsetRandom": {"x": 0.16, "y": 0.16, "z": 0.17}}
ROAMS = roam(speed=0.6, depth=0.36) | BELOW_THE_BAR
WAITS = roam(speed=0.6, depth=0.36, delay=1) | BELOW_THE_BAR  # stands until its attack lets it roam, if ever
KINDS = []


def kind(name, index, trick, numbers, then=ROAMS, company=False, enemy_type=1):
    """`numbers` gives its extendDatas by rank, first delay and hit points. With `company` its page has others beside it."""
    def word(slot, hp=2400, damage=12, rank=0, first=1, **how):
        made = enemy("stinger", slot, hp=hp, damage=damage, **({"speed": 4, "then": then} | how))
        made["baseData"] |= {"enemyType": enemy_type, "skinIndex": index, "extendDatas": numbers(rank, first, hp)}
        return made
    KINDS.append((name, trick, word, company))
    return word


def newer(rank, first, hp):
    return [rank, first]


# The older generation: seconds between attacks, seconds before the first, then each kind's own numbers.
hydra = kind("hydra", 0, "Killed, it falls apart into a ring of lasers",
             lambda rank, first, hp: [4 - rank / 2, first, 4 + rank, 0, 0, int(rank == 2), hp // 8, 2, 3])
bastion = kind("bastion", 1, "Its shield halves your fire; broken, it shoots back",
               lambda rank, first, hp: [3 - rank / 2, first / 3, hp / 4, 4 + rank, 3 + rank * 0.3])
nautilus = kind("nautilus", 2, "Can be hurt only while it shoots and rests",
                lambda rank, first, hp: [3 - rank / 2, first, 2.5, 5 + 2 * rank, 5])
tortoise = kind("tortoise", 3, "Hides behind a shield for a while", lambda rank, first, hp: [3.5, first, 2.5 + rank / 2])
brooder = kind("brooder", 4, "Lays bombs; badly hurt, it dives and explodes",
               lambda rank, first, hp: [2 - rank * 0.4, first, 2.4 + rank * 0.3])
wraith = kind("wraith", 5, "Appears beside you and blasts its circle", lambda rank, first, hp: [4 - rank * 0.7, first])
gazer = kind("gazer", 7, "Aims, then burns along its line", lambda rank, first, hp: [4 - rank / 2, first, 1.6 + rank * 0.4, 0])
ram = kind("ram", 8, "Charges at the place where you were", lambda rank, first, hp: [2.5 - rank / 2, first], WAITS)
medic = kind("medic", 9, "Heals all around it", lambda rank, first, hp: [4, first, 2.6, 15 + 5 * rank], company=True)
spitter = kind("spitter", 10, "Its acid poisons, and leaves puddles",
               lambda rank, first, hp: [3, first, (3, 4, 6)[rank], (3, 4, 3)[rank], 3])

dart = kind("dart", 11, "Rushes across the screen", newer, WAITS)
phalanx = kind("phalanx", 12, "Shields its front, and may ram with it", newer, WAITS)
manta = kind("manta", 13, "Fades out and fires unseen", newer, WAITS)
pinwheel = kind("pinwheel", 14, "Bounces off the edges of the screen", newer, WAITS)
lotus = kind("lotus", 15, "Heals and shields all around it", newer, company=True)
queen = kind("queen", 16, "Shoot its eggs before they hatch", newer)
mortar = kind("mortar", 17, "Throws mines at your place", newer, WAITS)
maw = kind("maw", 18, "Feeds on your bullets until it bursts", newer, WAITS)
beacon = kind("beacon", 19, "Warns with a line, then fires along it", newer)


def main():
    """A page is a level with a duration for each difficulty, named "TITLE: TRICK"."""
    for number, (name, trick, word, company) in enumerate(KINDS, 1):
        others = formation("crab", row(3, 1.4, 3.2), hp=250) if company else []
        level(f"specials/{number:02}_{name}", f"{name.capitalize()}: {trick}",
              [duration(60, turns=[turn(others, special=[word((0.6, 4), hp=400, rank=rank)])]) for rank in range(3)])


if __name__ == "__main__":
    main()
