"""Formations that the chapter's levels and the stages share. Each takes the name of its enemies and gives a list of them.

They are as strong as `Strength` is at that moment. Toughness counts in light enemies: 1 falls to a short burst, 6 takes some seconds.
"""
import math
import random

from waves import *

POWER, SUPER, HEALING, MAGNET, BOMB = 1, 2, 4, 5, 6


class Strength:
    """Of what is being written."""
    light = hurt = 0  # hit points and damage of a light enemy
    haste = 1  # a factor on the pauses between shots
    heat = 0  # from 0; patterns get denser with it
    drops = 1.5  # percent

    @classmethod
    def hp(cls, toughness):
        return round(cls.light * toughness)

    @classmethod
    def damage(cls):
        return round(cls.hurt)

    @classmethod
    def pause(cls, seconds):
        return round(seconds * cls.haste, 2)


def stats(toughness):
    return {"hp": Strength.hp(toughness), "damage": Strength.damage(), "drops": Strength.drops}


def after(seconds, enemies):
    for one in enemies:
        one["baseData"]["spawnDelay"] = round(one["baseData"]["spawnDelay"] + seconds, 3)
    return enemies


def star(ways, every, first=1.2, speed=2.3):
    """All around: slow, even, and beautiful where several cross."""
    return fan(ways, angle=360 / ways, speed=speed, every=Strength.pause(every), first=first)


# --- Ideas: each is one thing to see, to understand and to answer ---

def wings(name, count=4, y=4.2, toughness=1, shoots=True):
    """Two half wedges sweep in from both sides and close above the ship."""
    slots = vee(count * 2, y, width=5.8)
    fire = aimed(every=Strength.pause(2.8), first=0.8) if shoots else None
    return (formation(name, slots[:count], way=hook(-1), speed=6, then=roam(0.9), fire=fire, **stats(toughness)) +
            formation(name, slots[:count - 1:-1], way=hook(1), speed=6, then=roam(0.9), fire=fire, **stats(toughness)))


def curtain(name, columns=5, rows=2, toughness=1.4, ways=2):
    """Ranks drop into place, step from side to side and fire together."""
    step = patrol((0.85, 0), (-0.85, 0), seconds=1.8)
    return formation(name, grid(columns, rows, 4.9, width=5.2), every=0.05, speed=8, then=step,
                     fire=fan(ways, angle=20, speed=2.7, every=Strength.pause(2.9), first=0.8), **stats(toughness))


def ring(name, count=8, toughness=1.2, y=2.6, turns=1):
    """A spiral that winds itself up to a ring, and opens."""
    return formation(name, circle(count, y, 1.7), way=spiral(turns), every=0.18, speed=7.5, then=patrol((0, 0.5), (0, -0.5), seconds=2.2),
                     fire=star(4 + min(Strength.heat, 4), 3.4), **stats(toughness))


def divers(name, count=5, toughness=1, ways=3, side=1):
    """They stoop over the ship, fan out their fire and are gone if nobody stops them."""
    return formation(name, row(count, 4.4)[::side], way=dive(side), every=0.28, speed=6.5, then=leave(2.6),
                     fire=fan(ways, speed=3.2, every=Strength.pause(1.9)), **stats(toughness))


def rain(name, count=12, toughness=0.5, seed=1):
    """Many that only fall, quickly: nothing to shoot back at, all to dodge."""
    chance = random.Random(seed)
    columns = [(-3 + 6 * i / (count - 1), -8.5) for i in range(count)]
    chance.shuffle(columns)
    return [enemy(name, slot, way=lambda at: [(at[0], 8), at], delay=i * 0.24, speed=5.2 + chance.random() * 1.6,
                  then=leave(0.2, (0, -9)), **stats(toughness)) for i, slot in enumerate(columns)]


def pincers(name, count=5, toughness=1):
    """Two columns cross in front of the ship and turn back at the other side."""
    made = []
    for side in (-1, 1):
        for i in range(count):
            slot = (side * 2.9, 1.2 + i * 0.9)
            made.append(enemy(name, slot, way=lambda at, side=side: [(-side * 5, at[1] - 1.5), (-side * 1.5, at[1] + 0.8), at], delay=i * 0.3,
                              speed=5, then=patrol((-side * 5.4, 0), (0, 0), seconds=3.4), fire=fan(1, speed=3, every=Strength.pause(1.8), first=0.4), **stats(toughness)))
    return made


def snipers(name, count=2, toughness=7, bullets=3):
    """Few and hard: they keep their distance and aim, around one that blooms."""
    made = formation(name, row(count, 4.8, width=3.6), way=drop, every=0.5, speed=4, then=patrol((0.9, -0.5), (-0.9, -0.5), seconds=2.4),
                     fire=aimed(bullets, 4.2, Strength.pause(2.6)), **stats(toughness))
    flower = formation(name, [(0, 3.2)], way=drop, speed=4, start=0.8, then=patrol((0, 0.6), (0, -0.6), seconds=2.4),
                       fire=star(10 + min(Strength.heat, 6), 1.9), **stats(toughness * 1.3))
    return made + flower


def guards(front, behind, toughness=2.5):
    """A shielded rank, and behind it those that fire over it."""
    return (formation(front, row(4, 2.9, width=5), way=drop, every=0.1, speed=6, shield=[2, 2.2, 2], then=patrol((0.75, 0), (-0.75, 0), seconds=2.7), **stats(toughness)) +
            formation(behind, row(3, 4.9, width=4), way=drop, every=0.15, start=0.5, speed=6, then=patrol((0.7, 0), (-0.7, 0), seconds=2.1),
                      fire=fan(3, angle=18, speed=2.9, every=Strength.pause(3)), **stats(toughness * 0.7)))


def ambush(name, count=6, toughness=1.2):
    """Gates open all around the middle."""
    return formation(name, circle(count, 1.6, 2.5), way=lambda slot: [(slot[0], slot[1] + 1), slot], every=0.12, teleports=True,
                     then=patrol((0.75, 0.5), (-0.75, -0.5), seconds=3), fire=star(5 + min(Strength.heat, 3), 3.8, 0.7), **stats(toughness))


def drifters(name, count=5, toughness=2, bullets=8):
    """They float down slowly and burst into a flower of bullets when they die."""
    return [one for i, slot in enumerate(row(count, 2.4 , width=5.6)) for one in
            formation(name, [(slot[0], slot[1] + (i % 2) * 1.3)], start=i * 0.25, speed=2.4, volley=[bullets, i % 4, 2.3], then=roam(0.6), **stats(toughness))]


def rammers(name, count=5, toughness=1.2):
    """They look for a moment, then throw themselves at the ship."""
    return formation(name, row(count, 4.6), way=dive(), every=0.2, speed=7, then=roam(1.4, kind=1, rate=0.55, rush=5.5), **stats(toughness))


def guest_of_gold(name, toughness=9):
    """One worth chasing."""
    return formation(name, [(0, 3.6)], way=hook(random.Random(name).choice((-1, 1))), speed=5, golden=True, then=roam(2), **stats(toughness))


def together(enemies):
    """They reach their slots at one moment, and stay in step."""
    flights = [one["movementData"]["startMovePath"] for one in enemies]
    longest = max(flight["duration"] for flight in flights)
    for flight in flights:
        flight["duration"] = longest
    return enemies


def closing_in(slot):
    return [(slot[0] * 2.6, slot[1] + 6), (slot[0] * 1.7, slot[1] - 1), slot]


def train(name, corners, seconds, toughness):
    """One lands on each corner, and all go round the closed way through them, `seconds` a lap. Every other one aims, and
    later the rest fire down."""
    guns = [aimed(1 + Strength.heat // 4, every=Strength.pause(4)), fan(2, angle=24, speed=2.8, every=Strength.pause(4.5)) if Strength.heat > 1 else None]
    return together([enemy(name, slot, way=closing_in, speed=5.5, then=circuit(corners[i:] + corners[:i], seconds), fire=guns[i % 2], **stats(toughness))
                     for i, slot in enumerate(corners)])


def wheel(name, count=12, x=0, y=2.8, radius=2, side=1, toughness=1.2):
    """It turns, and brings each of them into the line of fire."""
    return train(name, circle(count, y, radius, x)[::side], 4 * radius, toughness)


def eight(name, count=16, side=1, toughness=1):
    """A lying eight, whose middle is the place to aim at."""
    angles = [2 * math.pi * (i + 0.25) / count for i in range(count)]
    return train(name, [(side * 3 * math.sin(angle), 3 + 1.5 * math.sin(2 * angle)) for angle in angles], 11, toughness)


def snake(name, count=16, side=1, toughness=0.9):
    """It winds down the screen in wide bends, and leaves beside the ship: the joy of a long burst."""
    bends = [(side * 5.8, 4.6), (-side * 2.2, 4.4), (-side * 2.2, 3), (side * 2.2, 2.6), (side * 2.2, 1.2), (-side * 2.2, 0.8), (-side * 2.2, -0.6),
             (side * 7, -1.2)]
    made = formation(name, [bends[-1]] * count, way=lambda slot: bends, every=0.22, speed=3.8, then=leave(0.1, (0, -1.2)), **stats(toughness))
    for i, one in enumerate(made):
        way = one["movementData"]["startMovePath"]
        way["moveEase"] = LINEAR
        if i % (4 - Strength.heat // 3) == 0:
            way |= {"isFireAllPath": True, "fireAllPathVals": aimed(every=Strength.pause(3))}
    return made


def figure(body, heart, picture, toughness=0.8):
    """They come from all sides, close to a picture at one moment, and sway as one. Its rows are parted by spaces: an o is one of the body,
    an X a harder one that fires fans, an S one behind a shield that must be broken."""
    rows, made = picture.split(), []
    for y, line in enumerate(rows):
        for x, sign in enumerate(line):
            if sign == ".":
                continue
            slot = ((x - (len(line) - 1) / 2) * 0.82, 4.9 - y * 0.82)
            fire = (fan(1 + 2 * ((Strength.heat + 2) // 3), angle=16, speed=3, every=Strength.pause(3), aimed=True) if sign == "X" else
                    aimed(speed=3, every=Strength.pause(16), first=2))
            made.append(enemy(heart if sign == "X" else body, slot, way=closing_in, speed=5.5,
                              then=patrol((0.7, 0), (-0.7, 0), seconds=3.6), fire=fire, shield=[3, Strength.hp(1)] if sign == "S" else None,
                              **stats(toughness * (2.5 if sign == "X" else 1))))
    return together(made)


def march(name, columns=6, rows=3, toughness=1):
    """A block that steps sideways and nearer, and nearer again, before it falls back."""
    steps = [(0.9, 0), (0.9, -1.3), (-0.9, -1.3), (-0.9, -2.6), (0.9, -2.6)]
    return [enemy(name, slot, way=lambda at: [(at[0], at[1] + 5.5), at], speed=3, then=circuit([slot] + [(slot[0] + x, slot[1] + y) for x, y in steps], 13),
                  fire=fan(1, speed=3.2, every=Strength.pause(4), aimed=i % 5 == 0), **stats(toughness))
            for i, slot in enumerate(grid(columns, rows, 4.9, width=4.6, apart=0.9))]


def hunters(name, count=8, toughness=1.2):
    """They follow the ship for a while, one after the other."""
    return formation(name, vee(count, 4.2), way=dive(), every=0.35, speed=6, then=roam(1.2, kind=2, rate=0.5, rush=2.8), **stats(toughness))


def sappers(name, count=9, toughness=1.2):
    """They creep low, and blow up when they die: shoot them early. The blast does twice their damage, so that is less than others'."""
    return formation(name, vee(count, 3.6, deep=-1.6), every=0.3, speed=4, explodes=True, then=roam(0.9, depth=0.75),
                     fire=aimed(speed=3, every=Strength.pause(5)), **stats(toughness) | {"damage": round(0.7 * Strength.damage())})


def charged(name, element, count=3, toughness=4):
    """With an element around them."""
    numbers = {LIGHTNING: [12, Strength.pause(5), 1, 1], FIRE: [Strength.pause(4), 12, Strength.damage()], ICE: [5, 2.5, 4, 90],
               POISON: [0.7, 5, 4, 3, 3, 80, 0, 0]}[element]
    return formation(name, vee(count, 4, width=4), every=0.7, speed=5, element=element, numbers=numbers, then=roam(0.9, depth=0.4),
                     fire=aimed(every=Strength.pause(3)), **stats(toughness))


# --- Special enemies ---

# Toughness in a crowd, and share of the minute's damage. One that is often shielded has less; a turret must live to reach its
# meteorite; a body hurts ten times a second.
MEASURE = {"tortoise": (5, 1), "nautilus": (4, 1), "bastion": (5, 1), "maw": (4, 1), "manta": (5, 1), "lotus": (5, 1), "imp": (8, 1),
           "phalanx": (5, 0.5), "scarab": (6, 0.4), "flea": (6, 0.3), "hornet": (6, 0.3), "pinwheel": (6, 0.4), "dart": (6, 1), "ram": (6, 1.2),
           "mortar": (6, 0.7), "wraith": (4, 0.4), "trident": (5, 0.4), "spider": (14, 1), "maybug": (14, 1), "bee": (14, 1)}
HEALERS = ("medic", "lotus")  # alone they have nobody to heal
