#!/usr/bin/env python3
"""A word for each special enemy, and its page in ./play --scene TestSpecial.

    turn(formation("crab", row(4, 3)), special=[medic((0, 4.4), hp=2400), dart((-2, 5), rank=1, delay=2)])

Each word takes the place where the enemy comes to rest, `hp`, `damage`, `rank` (0 to 2), `first` (seconds before its
first attack), and what `enemy` of waves.py takes. The rank is the difficulty of the newer kinds; the older ones get
harder numbers by it. A further kind needs its template in the chapter's `specialEnemies` and one row here.
"""
from waves import duration, enemy, formation, hook, index, level, point, roam, row, turn

BELOW_THE_BAR = {"offsetRandom": {"x": 0.16, "y": 0.16, "z": 0.17}}
ROAMS = roam(speed=0.6, depth=0.36) | BELOW_THE_BAR
WAITS = roam(speed=0.6, depth=0.36, delay=1) | BELOW_THE_BAR  # stands until its attack lets it roam, if ever
KINDS = []
CAPTAIN = 2  # the enemy type of turrets


def kind(name, place, trick, numbers, then=ROAMS, company=False, enemy_type=1):
    """`numbers` gives its extendDatas by rank, first delay and hit points. With `company` its page has others beside it."""
    def word(slot, hp=2400, damage=12, rank=0, first=1, **how):
        made = enemy("stinger", slot, hp=hp, damage=damage, **({"speed": 4, "then": then} | how))
        made["baseData"] |= {"enemyType": enemy_type, "skinIndex": place, "extendDatas": numbers(rank, first, hp)}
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


def unranked(rank, first, hp):
    return []


# The basic family and the turrets have all their numbers in their templates.
picket = kind("picket", 20, "Fires straight down, and shields itself now and then", unranked)
imp = kind("imp", 21, "Pops up beside you and leaves a bomb", unranked)
flea = kind("flea", 22, "Jumps to where you are, and back", unranked)
howitzer = kind("howitzer", 23, "Three salvos, then it reloads", unranked)
trident = kind("trident", 24, "Three beams: stand between them", unranked)
barge = kind("barge", 25, "Lowers its shield only to sweep the screen", unranked)
hornet = kind("hornet", 26, "Shows its lane, then stings", unranked, roam(speed=2.4, depth=0.36) | BELOW_THE_BAR)  # quickly back up

spider = kind("spider", 0, "From its meteorite it throws webs and ball lightning", unranked, WAITS, enemy_type=CAPTAIN)
maybug = kind("maybug", 1, "From its meteorite it throws fans and whirls", unranked, WAITS, enemy_type=CAPTAIN)
bee = kind("bee", 2, "From its meteorite it aims; its combs burst at your height", unranked, WAITS, enemy_type=CAPTAIN)


def scarab(slot, hp=2400, damage=12, rank=0, first=1, holds="stinger", count=None, held_hp=None, places=None, **how):
    """The beetle container. What it `holds` scatters around its slot, or lands on `places` and stays there."""
    made = enemy("stinger", slot, hp=hp, damage=damage, **({"speed": 4.5, "then": ROAMS, "way": hook(1 if slot[0] < 0 else -1)} | how))
    count = len(places) if places else count or 4 + rank
    made["baseData"] |= {"enemyType": 1, "skinIndex": 6, "extendDatas": [5 - rank, 1, 1, 3.4], "sortPosBeetle": [point(at) for at in places or ()],
                         "otherDatas": [0, index(holds), held_hp or hp // 8, damage, 1.2, count, 1 + rank, int(bool(places))]}
    return made


KINDS.append(("scarab", "Throws beetles; killed, it sets free what it carries", scarab, False))


def main():
    """A page is a level with a duration for each difficulty, named "TITLE: TRICK"."""
    for number, (name, trick, word, company) in enumerate(KINDS, 1):
        others = formation("crab", row(3, 1.4, 3.2), hp=250) if company else []
        hp = 1600 if word in (spider, maybug, bee) else 400  # a turret must live to reach its meteorite
        level(f"specials/{number:02}_{name}", f"{name.capitalize()}: {trick}",
              [duration(60, turns=[turn(others, special=[word((0.6, 4), hp=hp, rank=rank)])]) for rank in range(3)])


if __name__ == "__main__":
    main()
