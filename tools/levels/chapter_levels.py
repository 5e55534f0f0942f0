#!/usr/bin/env python3
"""The chapter's three levels: fifteen minutes each, a line of the plan for each minute.

A minute has turns, which go round until it is over, and events, which are announced and come at their second. The
danger rises from boss to boss. After each comes a quiet minute, in which few enemies do something clever.
The formations are those of ideas.py. GUESTS, below the plan, adds the special enemies.
With the gear of a player who has just reached a level, the pilot should mostly win it, and the poor pilot mostly lose:
his first run ends near the first boss. tools/balance.py tells.
"""
import captains
import specials
import chapter_traps
from ideas import *

MINUTES = 15
SNAKE, TWO_SNAKES, CAROUSEL, CROSSFIRE, JELLIES = range(5)  # path files of the chapter
HORDES = [("wasp", "stinger", "drill"), ("drill", "orbiter", "wasp"), ("stinger", "drill", "wasp")]  # by level, in turn
HIT_POINTS = (0.98, 1.1, 1.8)  # by level, as the gear grows
DAMAGE = ((8.5, 1.75), (23, 1.9), (24, 3))  # by level: in the first minute, and more in each


class Now:
    """The minute that is being written."""
    level = minute = 0

    @classmethod
    def growth(cls):
        """Of hit points: as a good build's damage grows."""
        return (1 + 0.4 * cls.minute + 0.05 * cls.minute ** 2) * HIT_POINTS[cls.level]

    @classmethod
    def set_strength(cls):
        first, more = DAMAGE[cls.level]
        Strength.light, Strength.hurt = 180 * cls.growth(), first + more * cls.minute
        Strength.haste, Strength.heat = (1 - 0.022 * cls.minute) * (1 - 0.06 * cls.level), cls.minute


def carries(enemies, what):
    """The last of them often leaves something behind; power in the first minute for certain."""
    chance = {POWER: 55, HEALING: 70}.get(what, 50)
    enemies[-1]["baseData"] |= {"dropRatio": chance if Now.minute else 100, "dropType": what}
    return enemies


def golden(name, toughness=9, what=SUPER):
    return carries(guest_of_gold(name, toughness), what)


# --- Events ---

def chain(at, name, paths, toughness=0.7):
    """A train of small ones: the joy of a long burst."""
    return warning(at, loose(name, hp=Strength.hp(toughness), damage=Strength.damage(), shoots=0.12 + 0.02 * Now.minute, every=3.5), paths=paths)


def swarm(at, name, count, seconds=7, toughness=0.5, rushes=0, chases=0):
    """They come from everywhere and are kept up for a while."""
    return warning(at, loose(name, hp=Strength.hp(toughness), damage=Strength.damage(), rushes=rushes, chases=chases, speed=1.7, rate=0.5, rush=3.2,
                             shoots=0.25, kinds=(1, 1, 0), every=Strength.pause(4)), count=count, seconds=seconds)


def horde():
    """Small fry that fill the sky and are replaced as they fall, more each minute: what the skills are for."""
    name = HORDES[Now.level][Now.minute % 3]
    fry = loose(name, hp=Strength.hp(0.3), damage=round(Strength.damage() * 0.3), inside=3, outside=1, speed=1.1, shoots=0.2, kinds=(1, 1, 0), bullet_speed=2.6,
                every=Strength.pause(5))
    return warning(26, fry, count=min(20 * Now.minute + 10, 210), seconds=3 + Now.minute)


def heavy(at, *enemies):
    return warning(at, turn=turn(*enemies))


def wanderers(name, every=6, least=1, most=3):
    """Those that wander in between the turns: a few at first, and a steady stream of small fry in the end."""
    more = 1 + 0.55 * Now.minute
    fry = loose(name, hp=Strength.hp(max(0.7 / more, 0.25)), damage=round(Strength.damage() * 0.6), outside=1, shoots=round(0.3 / more ** 0.5, 2), every=4)
    return often(fry, round(every * (1 - 0.035 * Now.minute), 1), round(least * more), round(most * more))


def minute(*ideas, events=(), strays=None, timeout=None):
    """Two ideas make a turn: the second comes while one still deals with the first."""
    timeout = timeout or 14 + 0.3 * Now.minute
    strays = strays or wanderers(("wasp", "drill", "stinger")[Now.level], 4, 1, 3)
    events = sorted([*events, horde()], key=lambda event: event[0]) if Now.minute >= 2 else events
    turns = [turn(first, *[after(3.6, second) for second in rest], timeout=timeout) for first, *rest in zip(*[iter(ideas)] * 2)]
    return duration(60, turns=turns + [turn(one, timeout=timeout) for one in ideas[len(ideas) // 2 * 2:]], warnings=events, often=strays)


def quiet(*ideas, events=()):
    """One at a time, and no horde."""
    return duration(60, turns=[turn(one, timeout=13) for one in ideas], warnings=events, often=wanderers(HORDES[Now.level][0], 5))


# --- The plan ---

VIOLET = [
    lambda: minute(carries(wings("stinger", 4, shoots=False), POWER), divers("wasp", 6, 0.8, 1), ring("moth", 7), pincers("wasp", 5, 0.8),
                   carries(golden("moth", 5), POWER), curtain("mantis", 5, 1, 1), events=[chain(15, "stinger", [SNAKE]), chain(39, "wasp", [TWO_SNAKES])]),
    lambda: minute(carries(curtain("mantis", 5, 1), POWER), rain("wasp", 12), wings("moth", 3), carries(divers("moth", 5), HEALING),
                   events=[swarm(22, "wasp", 14), chain(46, "stinger", [SNAKE, TWO_SNAKES])]),
    lambda: minute(carries(golden("moth"), SUPER), snipers("mantis", 2, 5), carries(ambush("prism", 6), POWER), pincers("stinger", 5), rammers("wasp", 5),
                   events=[chain(20, "orbiter", [CAROUSEL]), heavy(44, curtain("crab", 5, 2, 1.6))]),
    lambda: minute(guards("crab", "moth"), carries(rain("drill", 14), BOMB), wings("mantis", 4), ring("prism", 8),
                   events=[swarm(18, "stinger", 18, rushes=1), chain(45, "wasp", [TWO_SNAKES])]),
    lambda: quiet(carries(drifters("jelly", 5), HEALING), snipers("hammer", 3), divers("moth", 6, ways=5),
                   events=[chain(34, "stinger", [SNAKE])]),
    lambda: quiet(carries(golden("anvil", 14), SUPER), drifters("jelly", 6, bullets=10), snipers("shard", 2, 10),
                   events=[chain(36, "jelly", [JELLIES], 2)]),
    lambda: minute(carries(wings("crab", 4, toughness=1.8), BOMB), ring("orbiter", 10), guards("anvil", "moth", 3), rain("wasp", 18, seed=4),
                   events=[chain(24, "orbiter", [CAROUSEL]), heavy(47, snipers("hammer", 3, 6))]),
    lambda: minute(curtain("hammer", 5, 2, ways=3), carries(rammers("drill", 6), POWER), ambush("wasp", 8), pincers("mantis", 5),
                   events=[chain(16, "drill", [CROSSFIRE]), swarm(40, "wasp", 20, rushes=1)], strays=wanderers("stinger")),
    lambda: minute(curtain("moth", 6, 2, ways=3), divers("mantis", 7, ways=3), carries(ambush("prism", 9), HEALING), rammers("drill", 7),
                   events=[swarm(15, "drill", 16, chases=1), chain(38, "wasp", [TWO_SNAKES, CROSSFIRE])], strays=wanderers("wasp", 5, 2, 4)),
    lambda: minute(guards("crab", "hammer", 3.4), carries(rain("stinger", 22, seed=9), BOMB), wings("shard", 4, toughness=2), ring("prism", 12),
                   events=[heavy(22, pincers("wasp", 6)), chain(45, "drill", [CROSSFIRE])]),
    lambda: quiet(carries(drifters("jelly", 7, bullets=12), HEALING), snipers("orbiter", 4, 6), divers("moth", 8, ways=5, side=-1),
                   events=[chain(35, "stinger", [SNAKE])]),
    lambda: minute(curtain("anvil", 5, 2, 2.4, 3), ambush("shard", 8, 2), carries(rammers("mantis", 8), SUPER), pincers("drill", 6),
                   events=[swarm(18, "wasp", 24, rushes=1), chain(42, "orbiter", [CAROUSEL])], strays=wanderers("stinger", 5, 2, 4)),
    lambda: minute(carries(guards("anvil", "shard", 4), BOMB), rain("drill", 24, seed=12), wings("moth", 5, toughness=2), ring("orbiter", 12, 2),
                   events=[chain(15, "wasp", [TWO_SNAKES]), heavy(36, snipers("hammer", 4, 8, 2))], strays=wanderers("wasp", 4, 2, 5)),
    lambda: quiet(carries(golden("shard", 18), SUPER), carries(drifters("jelly", 6, bullets=14), HEALING), snipers("prism", 3, 9, 2),  # a last breath
                   events=[chain(38, "stinger", [SNAKE])]),
    lambda: minute(carries(wings("mantis", 5, toughness=2), BOMB), curtain("hammer", 6, 3, 2, 3), ambush("prism", 12, 1.8), rammers("drill", 10),
                   carries(divers("moth", 9, ways=5), HEALING),
                   events=[swarm(8, "wasp", 26, rushes=1), chain(24, "drill", [CROSSFIRE]), chain(36, "wasp", [TWO_SNAKES]), swarm(46, "stinger", 30, rushes=1, chases=1)],
                   strays=wanderers("wasp", 3, 3, 6), timeout=14),
]

TEAL = [
    lambda: minute(carries(curtain("crab", 5, 1), POWER), pincers("drill", 4), ambush("prism", 6), divers("hammer", 5, ways=1),
                   events=[chain(16, "drill", [CROSSFIRE]), chain(40, "orbiter", [CAROUSEL])]),
    lambda: minute(carries(guards("crab", "hammer", 2), POWER), rain("drill", 14, seed=3), ring("orbiter", 8), carries(rammers("drill", 5), HEALING),
                   events=[chain(21, "jelly", [JELLIES], 1.5), swarm(43, "drill", 14, rushes=1)]),
    lambda: minute(carries(drifters("jelly", 5), POWER), snipers("anvil", 2, 6), carries(golden("anvil"), SUPER), wings("prism", 4), curtain("hammer", 5, 2),
                   events=[chain(18, "wasp", [TWO_SNAKES]), heavy(45, ambush("shard", 8))]),
    lambda: minute(pincers("crab", 5, 1.4), carries(rain("orbiter", 16, seed=5), BOMB), guards("anvil", "prism"), ring("shard", 8, 1.6),
                   events=[swarm(17, "orbiter", 18), chain(42, "drill", [CROSSFIRE])], strays=wanderers("drill")),
    lambda: quiet(carries(snipers("shard", 2, 9), HEALING), drifters("jelly", 7), ambush("orbiter", 6),
                   events=[chain(33, "orbiter", [CAROUSEL])]),
    lambda: quiet(carries(golden("shard", 14), SUPER), drifters("jelly", 8, bullets=10), snipers("moth", 3, 7),
                   events=[chain(35, "jelly", [JELLIES], 2.5)]),
    lambda: minute(carries(guards("crab", "shard", 3), BOMB), pincers("prism", 6), divers("hammer", 7, ways=3), ring("orbiter", 12),
                   events=[heavy(22, snipers("anvil", 3, 7, 4)), chain(46, "wasp", [TWO_SNAKES])]),
    lambda: minute(curtain("anvil", 5, 2, 2, 3), carries(wings("hammer", 4, toughness=1.6), POWER), rammers("mantis", 7), rain("drill", 18, seed=6),
                   events=[chain(15, "stinger", [SNAKE]), swarm(38, "drill", 20, chases=1)], strays=wanderers("orbiter")),
    lambda: minute(ambush("prism", 10, 1.5), curtain("crab", 6, 2, 2, 3), carries(rain("drill", 22, seed=8), HEALING), rammers("hammer", 7),
                   events=[swarm(14, "orbiter", 22, rushes=1), chain(40, "drill", [CROSSFIRE])], strays=wanderers("drill", 5, 2, 4)),
    lambda: minute(wings("anvil", 4, toughness=2.4), carries(guards("anvil", "moth", 3.6), BOMB), pincers("shard", 6, 1.6), ring("prism", 12, 1.6),
                   events=[chain(20, "orbiter", [CAROUSEL]), heavy(44, divers("mantis", 8, ways=5))]),
    lambda: quiet(carries(drifters("jelly", 8, bullets=12), HEALING), snipers("hammer", 4, 8, 4), ambush("wasp", 10),
                   events=[chain(34, "stinger", [SNAKE])]),
    lambda: minute(curtain("shard", 6, 2, 2.2, 3), carries(rammers("drill", 9), SUPER), rain("orbiter", 22, seed=10), pincers("anvil", 6, 2),
                   events=[swarm(16, "drill", 24, rushes=1), chain(42, "wasp", [TWO_SNAKES])], strays=wanderers("orbiter", 5, 2, 4)),
    lambda: minute(carries(guards("anvil", "hammer", 4.4), BOMB), wings("prism", 6, toughness=2), ambush("shard", 10, 2), divers("crab", 8, 2, 5),
                   events=[chain(14, "drill", [CROSSFIRE]), heavy(37, snipers("shard", 4, 9))], strays=wanderers("drill", 4, 2, 5)),
    lambda: quiet(carries(golden("anvil", 20), SUPER), carries(drifters("jelly", 7, bullets=14), HEALING), snipers("orbiter", 4, 8),  # a last breath
                   events=[chain(38, "orbiter", [CAROUSEL])]),
    lambda: minute(carries(curtain("anvil", 6, 3, 2, 3), BOMB), ambush("prism", 14, 1.8), pincers("hammer", 7, 1.8), rammers("drill", 11), carries(ring("shard", 12, 2), HEALING),
                   events=[swarm(8, "drill", 28, rushes=1), chain(23, "drill", [CROSSFIRE]), chain(35, "orbiter", [CAROUSEL]), swarm(46, "orbiter", 30, rushes=1, chases=1)],
                   strays=wanderers("drill", 3, 3, 6), timeout=14),
]

EMBER = [
    lambda: minute(carries(rammers("stinger", 6), POWER), wings("moth", 3), rain("wasp", 14), curtain("mantis", 5, 1),
                   events=[chain(15, "wasp", [TWO_SNAKES]), swarm(38, "stinger", 16, rushes=1)]),
    lambda: minute(carries(divers("moth", 7, ways=3), POWER), ambush("shard", 6), guards("crab", "mantis"), carries(pincers("wasp", 6), HEALING),
                   events=[chain(20, "drill", [CROSSFIRE]), chain(44, "orbiter", [CAROUSEL])]),
    lambda: minute(carries(golden("shard"), SUPER), snipers("moth", 3, 5, 4), carries(ring("prism", 10), POWER), rammers("drill", 6), curtain("hammer", 5, 2),
                   events=[swarm(16, "wasp", 20, chases=1), heavy(43, divers("mantis", 7, ways=5))]),
    lambda: quiet(carries(drifters("jelly", 6, bullets=10), HEALING), snipers("anvil", 2, 9, 5), wings("stinger", 6),
                   events=[chain(34, "stinger", [SNAKE])]),
    lambda: minute(carries(curtain("moth", 5, 2, 1.3, 3), POWER), carries(rain("drill", 16, seed=3), BOMB), ambush("mantis", 7, 1.2), pincers("shard", 5, 1.2),
                   events=[chain(14, "drill", [CROSSFIRE]), swarm(36, "wasp", 22, rushes=1)], strays=wanderers("stinger", 5, 2, 4)),
    lambda: minute(guards("anvil", "moth", 2.6), carries(rammers("mantis", 7), POWER), ring("orbiter", 10), divers("hammer", 7, 1.4, 3, -1),
                   events=[chain(20, "wasp", [TWO_SNAKES]), heavy(43, snipers("shard", 3, 8, 5))], strays=wanderers("wasp")),
    lambda: quiet(carries(wings("crab", 5, toughness=2), BOMB), drifters("jelly", 8, bullets=12), snipers("prism", 4, 7, 4),
                   events=[chain(36, "jelly", [JELLIES], 3)]),
    lambda: minute(carries(golden("moth", 12), SUPER), curtain("anvil", 6, 2, 1.6, 2), rain("stinger", 26, seed=7), ambush("prism", 12, 1.5), pincers("mantis", 7),
                   events=[swarm(13, "drill", 22, rushes=1), chain(37, "drill", [CROSSFIRE])], strays=wanderers("wasp", 4, 2, 5)),
    lambda: minute(carries(rammers("shard", 6, 0.7), HEALING), guards("crab", "hammer", 2.8), divers("moth", 9, 1.3, 3), ring("prism", 14, 1.6),
                   events=[chain(18, "orbiter", [CAROUSEL]), heavy(42, curtain("mantis", 7, 2, 1.6, 3))]),
    lambda: quiet(carries(snipers("hammer", 4, 9, 5), HEALING), drifters("jelly", 9, bullets=14), ambush("orbiter", 10),
                   events=[chain(33, "stinger", [SNAKE])]),
    lambda: minute(wings("anvil", 5, toughness=2.6), carries(rain("drill", 28, seed=11), BOMB), pincers("moth", 7, 1.6), curtain("shard", 6, 2, 2.4, 3),
                   events=[swarm(14, "wasp", 26, rushes=1), chain(38, "wasp", [TWO_SNAKES])], strays=wanderers("drill", 4, 2, 5)),
    lambda: minute(guards("anvil", "shard", 5), carries(rammers("mantis", 8, 0.8), SUPER), ambush("prism", 14, 1.8), divers("crab", 9, 2.2, 5, -1),
                   events=[chain(16, "drill", [CROSSFIRE]), swarm(38, "stinger", 26, chases=1)], strays=wanderers("wasp", 4, 3, 5)),
    lambda: minute(carries(ring("orbiter", 14, 2), BOMB), curtain("hammer", 7, 3, 2, 3), wings("moth", 6, toughness=2.2), rain("wasp", 30, seed=13),
                   events=[heavy(14, snipers("anvil", 4, 10, 5)), chain(36, "orbiter", [CAROUSEL])], strays=wanderers("stinger", 4, 3, 5)),
    lambda: quiet(carries(golden("anvil", 24), SUPER), carries(drifters("jelly", 8, bullets=16), HEALING), snipers("shard", 4, 9, 5),  # a last breath
                   events=[chain(38, "stinger", [SNAKE])]),
    lambda: minute(carries(curtain("moth", 7, 3, 2, 3), BOMB), ambush("shard", 14, 2), rammers("mantis", 10, 0.8), pincers("drill", 8, 1.8), carries(divers("anvil", 9, 2.6, 5), HEALING),
                   events=[swarm(7, "wasp", 30, rushes=1), chain(21, "drill", [CROSSFIRE]), chain(32, "wasp", [TWO_SNAKES]), swarm(43, "stinger", 34, rushes=1, chases=1)],
                   strays=wanderers("wasp", 3, 3, 7), timeout=14),
]


# --- Special enemies: each has a turn to itself before it joins a crowd ---

# By level and minute: "who comes alone | who joins the minute's other turns". None that leaves offspring comes in a boss's minute.
GUESTS = [
    ["", "picket |", "tortoise | picket", "scarab | tortoise", "hornet | picket", "maybug | hornet scarab", "gazer | maybug", "medic | tortoise",
     "dart | medic maybug", "brooder | dart gazer", "hydra | brooder", "phalanx | hydra medic", "| phalanx maybug scarab", "| gazer tortoise",
     "| hornet brooder phalanx"],
    ["", "howitzer |", "nautilus | howitzer", "flea | nautilus", "manta | howitzer", "spider | flea", "spitter | manta", "lotus | nautilus",
     "beacon | lotus spider", "barge | spitter beacon", "queen | barge", "maw | queen flea", "| spider lotus", "| beacon manta",
     "| spitter barge howitzer"],
    ["", "ram |", "bastion | ram", "imp | bastion", "mortar | ram", "bee | imp", "trident | mortar", "pinwheel | bastion",
     "wraith | trident bee", "lotus | pinwheel mortar", "scarab | wraith", "hydra | scarab lotus", "| hydra bee pinwheel", "| trident imp",
     "| wraith mortar bastion"],
]
HITS_A_SECOND = 400  # hit points that the first minute's build takes from one target


def guest(name, slot, alone, **how):
    """Alone it has all the fire to itself, and must last until it has shown its trick."""
    toughness, share = MEASURE.get(name, (6, 1))
    if name == "scarab":
        how |= {"holds": ("wasp", "drill", "stinger")[Now.level], "held_hp": Strength.hp(0.8)}
    rank = 0 if alone else min(2, (Now.minute + 2 * Now.level) // 7)
    return getattr(specials, name)(slot, hp=Strength.hp(toughness * (1.5 if alone else 1)), damage=round(Strength.damage() * share), rank=rank,
                                   first=0.6, **how)


def invite(turns, guests, met):
    alone, _, crowd = (part.split() for part in guests.partition("|"))
    for i, name in enumerate(crowd):
        assert name in met, f"{name} comes in a crowd before it has come alone"
        host = turns[(i + 1) % len(turns)]
        one = guest(name, ((-1.7, 1.7, 0)[i], 4.5), False, delay=1.2 + 3 * (i // len(turns)), drops=15)
        join(host, one)
        # The turn lasts longer and its crowd is a little lighter: else the next turn piles up on this one.
        host["timeOutNextTurn"] += round(one["baseData"]["hp"] / (HITS_A_SECOND * Now.growth()), 1)
        for other in host["baseEnemy"]:
            other["baseData"]["hp"] = round(other["baseData"]["hp"] * 0.8)
    for name in alone:
        patients = formation("crab", row(2, 2.8, 2.4), then=roam(0.5), **stats(3)) if name in HEALERS else []
        # In the second place: a turn that runs over from the minute before counts as the first.
        turns.insert(1, turn(patients, special=[guest(name, (0.6, 4.2), True, drops=40)], timeout=20))
        met.add(name)


# By level: the minutes that have a captain, none of them a boss's.
CAPTAINS = [{3: "galleon", 6: "warden", 8: "veteran", 12: "aegis"},
            {2: "veteran", 6: "blight", 8: "galleon", 11: "dynamo", 13: "reaper"},
            {2: "warden", 6: "juggler", 8: "ripsaw", 11: "reaper", 13: "chrysalis"}]


def command(turns, name):
    """A captain is announced and has a turn to itself, early in its minute."""
    one = getattr(captains, name)((0, 3.6), hp=Strength.hp(30), damage=round(Strength.damage() * 0.6), rank=Now.minute // 5, life=18, drops=100)
    turns.insert(1, turn(special=[one], timeout=20, warns=True))


# Who comes after every fifth minute, by level: the place in the chapter's boss list, from 1, the hit points in
# thousands, and the share of the minute's damage. A good build takes half a minute for the first and more than a
# minute for the last, which is the longest fight of a run.
BOSSES = [[(3, 32, 1), (5, 75, 0.9), (2, 720, 0.67)],
          [(7, 50, 1.6), (4, 100, 1), (13, 680, 1)],
          [(6, 58, 1), (9, 135, 1), (16, 700, 0.8)]]


def boss(place, thousands, share):
    hp, damage = thousands * 1000, round(Strength.damage() * share)
    return {"bossIndex": place - 1, "hp": hp, "damage": damage, "hpBossMode": hp, "damageBossMode": damage}


def main():
    for Now.level, (title, plan) in enumerate([("Moberth", VIOLET), ("Frozen Reef", TEAL), ("Ember Forge", EMBER)]):
        assert len(plan) == MINUTES
        durations, met = [], set()
        for Now.minute, write_minute in enumerate(plan):
            Now.set_strength()
            durations.append(write_minute())
            invite(durations[-1]["Turns"], GUESTS[Now.level][Now.minute], met)
            chapter_traps.lay(durations[-1]["Turns"], Now)
            if Now.minute in CAPTAINS[Now.level]:
                command(durations[-1]["Turns"], CAPTAINS[Now.level][Now.minute])
            if Now.minute % 5 == 4:
                durations[-1]["BossData"] = boss(*BOSSES[Now.level][Now.minute // 5])
        level(f"one/{Now.level + 1}", title, durations)


if __name__ == "__main__":
    main()
