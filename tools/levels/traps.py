#!/usr/bin/env python3
"""Words for traps. Each gives a list of records, for `trapped`:

    trapped(turn(wedge), rockets(3, damage=20), after(2, meteorites(5, hp=400)))

A heading of 0 is straight down; more than 0 leans to the right. Each row of PAGES is a page of the gallery, and is played by the
traps' table test; its picture is traps/NAME.
"""
import math
import random

from waves import duration, level, point, row, turn

(ROCKET, METEORITE, DEADLY_CHAIN, PROCEDURAL, LASER_STRIKE, MISSILE_HIVE, CRYSTAL_BULLETS, CRYSTAL_OIL, STAR_FALL, DEPOWER, EMP,
 HOSTILE_DRONE) = range(12)
VANISH, FLOAT, EXIT, EXPLODE = 0, 1, 1, 2  # what a crystal does after flying in, or after floating
FAN, RING, SPIRAL = range(3)  # what a crystal fires
BAR, TRIANGLE, ZIGZAG, HORSESHOE = range(4)  # a chain's shape, and below how it moves, pulses and turns
GLIDE, STRIDE, LUNGE = range(3)
RIGID, BREATHE, SWELL = range(3)
STEADY, QUARTERS, ROCK, SPIN = range(4)
RINGS, CREST = range(2)  # a hive's shape, and below where its missiles fly
AT_SHIP, SIDE_BY_SIDE, OUTWARDS, DOWN = range(4)
HORNET, HALO, LANCET, RIPSAW, BULWARK, TEMPEST, RONIN, KNUCKLE = range(8)


def trap(kind, at, heading=0, damage=10, delay=0.0, time_move=1, ints=(), floats=(), **more):
    return {"trapType": kind, "pos": point(at), "angle": heading, "damage": damage, "delay": round(delay, 2), "timeMove": time_move,
            "paramsInt": list(ints), "paramsFloat": list(floats), **more}


def trapped(host, *traps):
    host.setdefault("traps", []).extend(one for group in traps for one in group)
    return host


def after(seconds, traps):
    return [one | {"delay": round(one["delay"] + seconds, 2)} for one in traps]


def lanes(count, width):
    return [x for x, _ in row(count, 0, width)] if count > 1 else [0]


def rockets(count=3, damage=20, heading=0, every=0.35, width=4.4):
    """Their lanes are marked from one side to the other."""
    lean = math.tan(math.radians(heading))
    return [trap(ROCKET, (x - 8.2 * lean, 8.2), heading, damage, i * every, 1.3, distanceAttack=19) for i, x in enumerate(lanes(count, width))]


def meteorites(count=6, hp=300, damage=15, speed=2.2, heading=0, seed=1):
    chance, columns = random.Random(seed), lanes(count, 6)
    chance.shuffle(columns)
    return [trap(METEORITE, (x - heading * 0.1, 8), heading + round(chance.uniform(-6, 6)), damage, 0.55 * i, speed, health=hp, dropRatio=4)
            for i, x in enumerate(columns)]


def lasers(count=3, damage=20, heading=0, every=0.5, width=0.7, warns=1.4, y=-2):
    """Parallel beams around (0, y)."""
    across = math.cos(math.radians(heading)), math.sin(math.radians(heading))
    return [trap(LASER_STRIKE, (x * across[0], y + x * across[1]), heading - 90, damage, i * every, floats=(width, warns, 0.6))
            for i, x in enumerate(lanes(count, 2.2 * (count - 1)))]


def crystal(kind, x, damage, delay, distance, then, floats_for=0, then_after_floating=VANISH, speed=3, fuse=0.9, ints=(), floats=()):
    motion = (0.6, 0.6, 0.7, 0.2, 0.12, speed, distance, 0.9, floats_for, 1.2, 2, 1.2, 3, 14, fuse, 1)
    return trap(kind, (x, 7.6), 0, damage, delay, ints=(1, 0, then, then_after_floating, *ints), floats=(*motion, *floats))


def crystals(count=2, damage=10, fires=RING, difficulty=1):
    """They hover in the upper half, and burst into bullets."""
    return [crystal(CRYSTAL_BULLETS, x, damage, 0.8 * i, 5.5, FLOAT, 1.5, EXPLODE, ints=(fires, 0), floats=(difficulty, 1))
            for i, x in enumerate(lanes(count, 1.9 * count))]


def oil(count=2, damage=10, size=1.4, lasts=6):
    """They sink to where the ship flies, and leave puddles."""
    return [crystal(CRYSTAL_OIL, x, damage, 0.7 * i, 9 + 2 * (i % 2), EXPLODE, floats=(lasts, size, 1)) for i, x in enumerate(lanes(count, 4))]


def depower(count=5, power=1):
    """A rain that takes power from the ship's guns: not for the chapter's run, which has none."""
    return [crystal(DEPOWER, x, 0, (i * 2 % count) * 0.5, 18, VANISH, fuse=0.6, ints=(power,)) for i, x in enumerate(lanes(count, 5.6))]


def star_fall(at=(0, 1.5), damage=15, steps=4, each=2, radius=1.5):
    """It is in sight above the place where it lands."""
    return [trap(STAR_FALL, (at[0], at[1] + 4), 0, damage, ints=(1, steps * each, 1, steps, each),
                 floats=(1.8, 4, 9, radius, 1.5, 0, 6.6, 2.5, 1, 0.3, 0.5))]


def emps(places=((-1.8, -3), (1.8, -1)), damage=12, radius=1.5, halts=2):
    return [trap(EMP, at, 0, damage, 0.7 * i, floats=(radius, 2.2, halts, 1.5)) for i, at in enumerate(places)]


def chains(count=2, damage=15, shape=BAR, moves=GLIDE, pulses=RIGID, turns=STEADY, size=1, speed=1, every=2.2, width=3.4):
    """On the left and on the right in turn, and turning opposite ways."""
    return [trap(DEADLY_CHAIN, ((i % 2 - 0.5) * width if count > 1 else 0, 8), 0, damage, i * every, speed,
                 ints=(shape, moves, pulses, turns, 0, 0, 0, 0, 0, 0, 0, (1, -1)[i % 2]),
                 floats=(1, 1, 0, 1, 1, 0, size, size, 0, 1, 1, 0, 0, 1, 1, 0)) for i in range(count)]


def hives(count=1, hp=200, damage=12, shape=RINGS, layers=3, fires=AT_SHIP, breaks=True, speed=1.3):
    """`hp` is one layer's. One that `breaks` does so by itself, in the upper half."""
    return [trap(MISSILE_HIVE, (x, 8), 0, damage, 1.5 * i, speed, health=hp, ints=(shape, layers, fires, int(breaks)), floats=(70, 1, 4.2, 1))
            for i, x in enumerate(lanes(count, 3.6))]


def hostile(drone, damage=15, grade=1, attacks=3, at=(0, 3.5), difficulty=1):
    """`grade` is the drone's level. The Ripsaw's blades have a damage of their own."""
    return [trap(HOSTILE_DRONE, at, 0, damage, ints=(drone, grade, attacks), floats=(difficulty,))]


def barrage(kinds, groups=(0, 2, 3), damage=12, hp=250, seconds=5, pause=4):
    """Groups of these kinds from the library, one after the other; so many by difficulty. In a chapter only hard and crazy trials have them."""
    return [trap(PROCEDURAL, (0, 0), 0, damage, health=hp, ints=(1, sum(1 << kind for kind in kinds), 0, *groups, 0, 0, 0),
                 floats=(pause, pause, pause, seconds, 0, 0, 1))]


# Name and picture, title, hint, and its traps by rank (0 to 2).
PAGES = [
    ("rocket", "Rocket", "Leave its lane before it flies", lambda rank: rockets(3 + rank, heading=(0, 12, -18)[rank])),
    ("meteorite", "Meteorite", "Shoot it to pieces, or let it pass", lambda rank: meteorites(6 + 2 * rank, hp=60, heading=8 * rank)),
    ("laser", "Laser strike", "The marked lane burns a moment later", lambda rank: lasers(3) + after(2, lasers(1 + rank, heading=70))),
    ("crystal", "Bullet crystal", "It hovers, arms itself and bursts",
     lambda rank: [one for fires in (FAN, RING, SPIRAL) for one in after(2.5 * fires, crystals(1 + rank // 2, fires=fires, difficulty=1 + rank / 4))]),
    ("oil", "Oil crystal", "Its puddle blinds whoever flies in", lambda rank: oil(3 + rank)),
    ("starfall", "Star fall", "A blast, and then its stars come down", lambda rank: star_fall(steps=4 + rank)),
    ("depower", "Depower rain", "Each crystal takes power from the guns", lambda rank: depower(5 + 2 * rank)),
    ("emp", "EMP mine", "Halts the guns inside, pushes away outside", lambda rank: emps(radius=1.5 + 0.2 * rank)),
    ("chain", "Deadly chain", "It turns when its joints burn yellow",
     lambda rank: chains(2, turns=QUARTERS, speed=1 + rank / 5) + after(4, chains(1, shape=(TRIANGLE, ZIGZAG, HORSESHOE)[rank], moves=STRIDE, pulses=BREATHE, turns=SPIN))),
    ("hive", "Missile hive", "Each ring fires as it breaks",
     lambda rank: hives(hp=60, fires=rank) + after(5, hives(2, hp=60, shape=CREST, fires=DOWN, breaks=False, speed=2))),
    *((name, f"Hostile {name.title()}", hint, lambda rank, drone=drone: hostile(drone, grade=(1, 15, 30)[rank])) for drone, (name, hint) in enumerate([
        ("hornet", "Its missiles follow, but turn slowly"), ("halo", "Waves run down the marked lanes"),
        ("lancet", "It dashes along the marked lane"), ("ripsaw", "Its blades run from corner to corner"),
        ("bulwark", "It falls on the place that it marks"), ("tempest", "Its beams turn after the ship"),
        ("ronin", "Slip between its fans"), ("knuckle", "Its bullets come back from the edges")])),
    ("barrage", "Trap groups", "Groups from the library, one after the other",
     lambda rank: barrage((ROCKET, METEORITE, LASER_STRIKE, CRYSTAL_BULLETS, CRYSTAL_OIL, STAR_FALL, DEPOWER, EMP, DEADLY_CHAIN, MISSILE_HIVE), (2, 3, 4), hp=60, pause=1)),
]

if __name__ == "__main__":
    for number, (name, title, hint, traps) in enumerate(PAGES, 1):
        level(f"traps/{number:02}_{name}", f"{title}: {hint}", [duration(60, turns=[trapped(turn(), traps(rank))]) for rank in range(3)])
