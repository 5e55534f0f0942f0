#!/usr/bin/env python3
"""The stages of the wave modes, from the lines of stage_plan.py: the campaign's eighty, heroic stages and map challenges; and the
tutorial and the try-out. Their names stand in assets/config/chapters/campaign.json.

Watch one with ./play --scene TestStage --level N. The long test of game/devtools flies the campaign, and tells how each stage went.
"""
import json
import pathlib
import random

import captains
import specials
import stage_plan
import traps
from ideas import *

HEROIC_STAGES = 45
# Heroic stages hurt as if the ship could take this much. It takes 200 there, whichever it is, and finds nothing that heals.
HEROIC_HEALTH = 560
HEROIC_SHIPS = json.loads((pathlib.Path(__file__).parents[2] / "assets/config/Heroic/HeroicMap.json").read_text())["shipRequire"]
RAISED = {0: 5, 1: 17, 2: 80}  # the campaign's stage up to which each of them is the player's best
RED_FALCON, LYCARUS = 1, 12
# Heroic stages and golden guests draw from this copy of ENEMIES: one more name in the list would change what finished stages have drawn.
DRAWN = ["stinger", "wasp", "mantis", "moth", "crab", "hammer", "drill", "anvil", "prism", "orbiter", "jelly", "shard"]

# The ship that the campaign's rewards have paid for, at some stages: damage a second without power and with all of it, and the damage
# that it can take. Stages between them lie on straight lines.
SHIP = [(1, 50, 96, 225), (5, 60, 106, 260), (6, 78, 139, 280), (20, 143, 221, 500), (21, 124, 212, 415), (23, 180, 294, 570),
        (35, 276, 415, 945), (50, 361, 513, 1430), (80, 551, 728, 3230)]
LIGHT = 0.34  # seconds of fire that a light enemy takes
# By boss: the seconds of full fire that its hit points are worth (some are hard to hit, or often immune), and its share of the damage.
BOSSES = [(40, 0.8), (44, 1), (44, 1), (42, 0.9), (26, 1), (33, 1), (34, 1), (40, 0.8),
          (29, 1), (42, 0.8), (28, 1), (27, 0.8), (15, 0.8), (17, 0.8), (20, 0.6), (26, 1)]


def ship_at(number):
    (first, *low), (last, *high) = next(pair for pair in zip(SHIP, SHIP[1:]) if number <= pair[1][0])
    return [a + (b - a) * (number - first) / (last - first) for a, b in zip(low, high)]


def set_strength(number, progress, health=None):
    """For that stage of the campaign. `progress` goes from 0 to 1 in it, as the ship collects power."""
    bare, full, own_health = ship_at(number)
    Strength.light = LIGHT * (bare + (full - bare) * progress)
    Strength.hurt = (health or own_health) * min(0.035 + 0.005 * number, 0.055 + 0.0002 * number)
    Strength.haste, Strength.heat, Strength.drops = 1.1 - 0.006 * number, number // 10, 0


def earliness(number):
    """1 up to stage 15, 0 from stage 40 on."""
    return min(1, max(0, (40 - number) / 25))


def set_stage_strength(number, progress, health=None):
    """A stage asks for more than the arena, whose clock presses enough. In an early one, whose patterns are thin, enemies also last longer
    and fire faster. The first two only teach, and the next two hurt less at a time, since so much flies there that it hits more often."""
    set_strength(number, progress, health)
    early = earliness(number)
    Strength.light *= 1.1 + 0.2 * early
    Strength.haste *= 1 - 0.2 * early
    Strength.hurt *= 1.6 * {1: 0.6, 2: 0.8, 3: 0.7, 4: 0.5}.get(number, 1)


# --- The words of the plan ---

FIGURES = {
    "arrow": "oo.X.oo .ooooo. .ooXoo. ..ooo.. ...X...",
    "heart": ".oo.oo. ooXoXoo .ooXoo. ..ooo.. ...o...",
    "diamond": "...o... .ooXoo. oXo.oXo .ooXoo. ...o...",
    "cross": "Xo...oX .oo.oo. ..oXo.. .oo.oo. oo...oo",
    "fort": "X.oXo.X ooooooo S.SSS.S",
    "skull": ".ooooo. oX.o.Xo ooo.ooo .ooXoo. .o.o.o.",
    "crown": "X..X..X oo.o.oo ooooooo .SSXSS.",
}
# From the names of two enemies, the side that it comes from, and the heat.
FORMATIONS = {
    "wings": lambda a, b, side, heat: wings(a, 4, 4.6) + after(2.5, wings(b, 3 + heat // 3, 3, shoots=heat > 1)),
    "curtain": lambda a, b, side, heat: curtain(a, 6, 2 + heat // 5, 1.3, 1 + (heat + 1) // 3),
    "ring": lambda a, b, side, heat: ring(a, 10 + heat // 2, 1.4, 3, side),
    "divers": lambda a, b, side, heat: divers(a, 6, 0.7, 1 + heat // 3, side) + after(3.5, divers(b, 6, 0.7, 1 + heat // 3, -side)),
    "rain": lambda a, b, side, heat: rain(a, 18 + heat, 0.4, seed=heat + side),
    "pincers": lambda a, b, side, heat: pincers(a, 5),
    "snipers": lambda a, b, side, heat: snipers(a, 2 + heat // 4, 5, 2 + heat // 3),
    "guards": lambda a, b, side, heat: guards(a, b, 2.2),
    "ambush": lambda a, b, side, heat: ambush(a, 8 + heat // 2, 1.3),
    "drifters": lambda a, b, side, heat: drifters("jelly", 7, 1.8, 6 + heat),
    "rammers": lambda a, b, side, heat: rammers(a, 5) + after(4, rammers(b, 4 + heat // 2)),
    "snake": lambda a, b, side, heat: snake(a, 14 + heat, side),
    "wheel": lambda a, b, side, heat: wheel(a, 14, side=side) + formation(b, [(0, 2.8)], speed=3, fire=star(8 + heat, 2.4, 0.5),
                                                                          then=patrol((0, 0.2), (0, -0.2)), **stats(5)),
    "wheels": lambda a, b, side, heat: wheel(a, 10, 1.7, 3.2, 1.4, 1) + wheel(b, 10, -1.7, 3.2, 1.4, -1),
    "eight": lambda a, b, side, heat: eight(a, 18, side),
    "march": lambda a, b, side, heat: march(a, 6, 3 + heat // 5),
    "hunters": lambda a, b, side, heat: hunters(a, 8 + heat // 2),
    "sappers": lambda a, b, side, heat: sappers(a, 10),
    **{word: lambda a, b, side, heat, picture=picture: figure(a, b, picture) for word, picture in FIGURES.items()},
    **{word: lambda a, b, side, heat, name=name, element=element: charged(name, element, 3 + heat // 6) for word, name, element in [
        ("sparks", "stinger", LIGHTNING), ("embers", "hammer", FIRE), ("frost", "prism", ICE), ("venom", "jelly", POISON)]},
}
DRONES = "hornet halo lancet ripsaw bulwark tempest ronin knuckle".split()
# From the damage, the side, and the rank (0 to 2).
TRAPS = {
    "rocks": lambda damage, side, rank: traps.meteorites(11 + 2 * rank, Strength.hp(1.5), damage, 2.2 + 0.3 * rank, 7 * rank * side, seed=2 + side),
    "rockets": lambda damage, side, rank: traps.rockets(3, damage) + traps.after(4, traps.rockets(3 + rank, damage, 14 * side, width=5.4)),
    "lasers": lambda damage, side, rank: traps.lasers(3, damage) + traps.after(4, traps.lasers(2 + rank // 2, damage, 70 * side)),
    "crystals": lambda damage, side, rank: (traps.crystals(2, round(damage * 0.7)) +
                                            traps.after(4, traps.crystals(1, round(damage * 0.7), (traps.FAN, traps.SPIRAL)[side > 0]))),
    "oil": lambda damage, side, rank: traps.oil(3, round(damage * 0.5)) + traps.after(4, traps.oil(1, round(damage * 0.5))),
    "stars": lambda damage, side, rank: [one for i in (0, 1) for one in
                                         traps.after(5 * i, traps.star_fall((side * (1.2 - 2.4 * i), 1.5), round(damage * 0.75), 4 + rank))],
    "depower": lambda damage, side, rank: traps.depower(7),
    "mines": lambda damage, side, rank: traps.emps(((-1.8 * side, -3), (1.8 * side, -1)), damage) + traps.after(4, traps.emps(((0, -3.6),), damage)),
    "chains": lambda damage, side, rank: traps.chains(2, round(damage * 0.6), *((traps.BAR, traps.GLIDE, traps.RIGID, traps.QUARTERS),
                                                                                (traps.TRIANGLE, traps.STRIDE, traps.BREATHE, traps.SPIN))[side > 0]),
    "hive": lambda damage, side, rank: (traps.hives(1, Strength.hp(4), round(damage * 0.5), fires=(traps.SIDE_BY_SIDE, traps.OUTWARDS)[side > 0]) +
                                        traps.after(5, traps.hives(2, Strength.hp(2), round(damage * 0.5), traps.CREST, fires=traps.DOWN))),
    **{f"rogue-{name}": lambda damage, side, rank, drone=drone: traps.hostile(
           drone, round(damage * {traps.TEMPEST: 0.35, traps.LANCET: 0.55}.get(drone, 0.7)), 10) for drone, name in enumerate(DRONES)},
}
# The kinds that the library has groups of. On HARD and CRAZY those that were met come as a barrage.
GROUPS = {"rocks": traps.METEORITE, "rockets": traps.ROCKET, "crystals": traps.CRYSTAL_BULLETS, "stars": traps.STAR_FALL, "oil": traps.CRYSTAL_OIL,
          "hive": traps.MISSILE_HIVE, "lasers": traps.LASER_STRIKE, "chains": traps.DEADLY_CHAIN, "mines": traps.EMP}
SPECIALS = {name: word for name, _, word, _ in specials.KINDS}
CAPTAINS = {name: word for name, _, word in captains.KINDS}
# A ship that fires only straight ahead finds these harder to reach than the chapter's skills do, and is hit by them more often.
ONE_GUN = {"phalanx": (1.6, 0.5), "manta": (3.2, 1), "medic": (3, 1), "lotus": (3.5, 1), "scarab": (6, 1), "ram": (6, 0.75), "dart": (4, 1.2),
           "pinwheel": (4.5, 0.4), "wraith": (6, 0.08), "hydra": (6, 0.3), "queen": (6, 0.6), "brooder": (6, 0.7), "trident": (5, 0.2), "imp": (8, 0.7),
           "barge": (4, 1), "spider": (11, 1), "maybug": (11, 1), "bee": (11, 1)}
ELUSIVE = ("maybug", "bee", "pinwheel", "wraith", "imp", "barge")  # alone they last long enough as they are

# Toughness of a captain on its first visit and, as its denser fire then leaves less time to aim, on later ones. A good pilot shall bring it down
# before it leaves. The galleon has the shortest stay; the chrysalis never leaves.
CAPTAIN_LASTS = {"warden": (45, 27), "dynamo": (28, 18), "blight": (28, 18), "aegis": (26, 14), "reaper": (28, 15), "juggler": (28, 14),
                 "ripsaw": (28, 11), "galleon": (18, 6), "chrysalis": (16, 16), "veteran": (38, 14)}


def special(name, slot, rank, alone, held, delay):
    """Alone it has all the fire to itself, and must last until it has shown its trick. A healer does not stay for ever nor heal as much
    as it could, since most turns end only when all are dead: a weak ship could not win against it."""
    rank = min(rank, 1) if name in HEALERS else rank
    toughness, share = (MEASURE | ONE_GUN).get(name, (6, 1))
    how = {"holds": held, "held_hp": Strength.hp(0.8)} if name == "scarab" else {"then": visit(10)} if name in HEALERS else {}
    toughness *= 3 if alone and name not in ELUSIVE else 1.5
    return SPECIALS[name](slot, hp=Strength.hp(toughness), damage=round(Strength.damage() * share), rank=rank, first=0.6,
                          delay=delay, drops=12, **how)


def write_turn(text, cast, side, rank, met):
    """`met` are the words that the player knows; those of this turn join them."""
    parts = [(word, int(count or 1)) for word, _, count in (part.partition("*") for part in text.lstrip(">").split("+"))]
    alone = len(parts) == 1 and parts[0][1] == 1
    for word, _ in parts:
        assert alone or word in met, f"{word} comes in a crowd before it has come alone"
    is_new = parts[0][0] not in met
    rank = 0 if is_new else rank
    met.update(word for word, _ in parts)

    guests = sum(count for word, count in parts if word in SPECIALS or word in CAPTAINS)
    slots = iter(vee(guests, 4.3, 1.2 + 1.2 * guests, 0.6) if guests > 1 else [(0.4 * side, 4.1)])
    made = turn(warns=any(word in CAPTAINS for word, _ in parts))
    for place, (word, count) in enumerate(parts):
        start, a, b = 3 * place, cast[2 * place % len(cast)], cast[(2 * place + 1) % len(cast)]
        for i in range(count):
            if word in FORMATIONS:
                made["baseEnemy"] += after(start * 1.4, FORMATIONS[word](a, b, side * (-1) ** place, Strength.heat))
            elif word == "golden":
                made["baseEnemy"] += after(start + i, guest_of_gold(DRAWN[(index(a) + 4 * i) % len(DRAWN)], 5))
                if alone:  # a breath: its retinue is unarmed
                    made["baseEnemy"] += formation(b, circle(10, 3), way=spiral(side), start=0.4, speed=7, then=roam(0.8), **stats(0.5))
            elif word in TRAPS:
                traps.trapped(made, traps.after(0.5 + start / 2, TRAPS[word](Strength.damage(), side, rank)))
            elif word in CAPTAINS:
                toughness = CAPTAIN_LASTS.get(word, (28, 14))[not is_new]
                join(made, CAPTAINS[word](next(slots), hp=Strength.hp(toughness), damage=round(Strength.damage() * 0.7), rank=rank, life=26, drops=100))
            else:
                slot = next(slots)
                join(made, special(word, (slot[0] * 1.4, 1.4) if word in HEALERS and not alone else slot, rank, alone, a, start / 2 + 0.8 * i))
    if alone and parts[0][0] in HEALERS:
        made["baseEnemy"] += formation(cast[0], row(3, 2.8, 2.6), then=roam(0.5), **stats(3))
    return warped(made) if text.startswith(">") else made


def flanked(fire):
    """That volley with one more way on each side. What aims at the ship becomes a narrow fan, which no small step dodges."""
    kind, *numbers = fire
    if kind == aimed()[0]:
        bullets, speed, _, every, first = numbers
        return fan(3, bullets, 7, speed, every, first, aimed=True)
    ways, bullets, angle, pause, speed, every, first = numbers
    wider = ways + 2
    return [kind, wider, bullets // ways * wider, 360 / wider if ways * angle > 350 else angle, pause, speed, every, first]


def armed_paths(one):
    flight = one["movementData"]
    return [path for path in [flight["startMovePath"], *flight.get("runtimePaths", [])] if path.get("isFireAllPath")]


def bullets_a_second(one):
    def of(fire):
        kind, *_, every, _ = fire
        return fire[1 if kind == aimed()[0] else 2] / every
    return max((of(path["fireAllPathVals"]) for path in armed_paths(one)), default=0)


def thicken(enemies, number):
    """Who dodges well slips through thin fire unhurt, so one volley after the other grows wider until the turn fires enough bullets a second.
    In return these enemies do less damage than others, half as much from stage 8 on."""
    for one in 2 * (enemies[::2] + enemies[1::2]):
        if sum(map(bullets_a_second, enemies)) >= min(18, 10 + 2 * number):
            break
        for path in armed_paths(one):
            path["fireAllPathVals"] = flanked(path["fireAllPathVals"])
    for one in enemies:
        one["baseData"]["damage"] = round(one["baseData"]["damage"] * min(1, max(0.5, 1.1 - 0.08 * number)))


def pressed(made, number):
    """Ends at its time too, for which the ship that the rewards have paid for has the fire. On a weaker one the next turn piles up."""
    health = sum(one["baseData"]["hp"] for kind in ("baseEnemy", "specialEnemy", "captainEnemy") for one in made.get(kind, []))
    return timed(made, round(3 + LIGHT * health / Strength.light * (1.5 - 0.5 * earliness(number))))


def supply(made, *pickups):
    """Enemies of this turn leave these for certain: a golden one, then such as come early and stand in front, and do not fly off."""
    def lateness(one):
        moves = one["movementData"]
        leaves = any(path.get("doneAction") for path in moves.get("runtimePaths", ()))
        return not one["baseData"].get("isGolden"), leaves, one["baseData"]["spawnDelay"] // 2, moves["startMovePath"]["paths"][-1]["y"]

    bearers = sorted(made["baseEnemy"] or made.get("specialEnemy", []), key=lateness)
    for one, what in zip(bearers[::2 if len(bearers) >= 2 * len(pickups) else 1], pickups):
        one["baseData"] |= {"dropRatio": 100, "dropType": what}
    return made


def write_turns(line, number, met, cast=None, heroic=False):
    """As strong as that stage of the campaign. Power comes early, a golden one has the super shot, and healing comes before the end."""
    cast = (cast or stage_plan.PAGES[(number - 1) // 10][0]).split()
    texts, turns, owed = line.split(), [], []  # pickups wait for a turn with enough enemies to carry them
    for i, text in enumerate(texts):
        set_stage_strength(number, min(1, i / 5), HEROIC_HEALTH if heroic else None)
        is_new = not {word.partition("*")[0] for word in text.lstrip(">").split("+")} <= met
        made = write_turn(text, cast[(number + i) % 4:] + cast[:(number + i) % 4], (-1) ** (number + i), min(2, (number + 2 * i) // 32), met)
        healing = [] if heroic else [HEALING]
        extra = {2: [MAGNET], 3: healing, len(texts) - 2: [BOMB], len(texts) - 1: healing}.get(i, [])
        power = 2 + number // 30 if i < 2 + number // 25 else 1
        owed = [SUPER] * (text == "golden") + owed + extra + [POWER] * power
        thicken(made["baseEnemy"], number)
        for trap in made.get("traps", []):  # who heeds no warning shall lose late stages too
            if trap["trapType"] != traps.HOSTILE_DRONE and not heroic:
                trap["damage"] = round(trap["damage"] * (1 + max(0, number - 20) / 40))
        made = supply(made, *owed)
        rests = is_new or "showWaring" in made or i + 1 == len(texts) or texts[i + 1].startswith(">")
        turns.append(made if rests else pressed(made, number))
        owed = owed[len(made["baseEnemy"] or made.get("specialEnemy", [])):]
    return turns


def barraged(turns, met):
    if kinds := [kind for word, kind in GROUPS.items() if word in met]:
        traps.trapped(turns[-2], traps.barrage(kinds, (0, 1, 2), Strength.damage(), Strength.hp(1.5)))
    return turns


def boss(place, number):
    seconds, share = BOSSES[place - 1]
    set_strength(number, 1)
    return boss_turn(place, round(ship_at(number)[1] * seconds), round(Strength.damage() * share))


def stage_boss(number):
    """In its stage it mostly hurts more than in boss mode and the arena, the first most of all: it stops a ship that was never upgraded.
    The spider queen hurts less: landing on a ship, she hits it many times at once. Four of Faello's crescents may hit together."""
    made = boss(number // 5, number)
    more = {5: 2.3, 10: 2.05, 15: 1.6, 20: 1.6, 25: 1, 30: 0.8, 35: 1.6, 50: 1.6, 70: 1.6}.get(number, 1.9)
    made["bossData"]["damage"] = round(made["bossData"]["damage"] * more)
    return made


def lines(text):
    return [line.partition(": ")[2] for line in text.strip().splitlines()]


def tutorial():
    """Nothing shoots until the player has moved and taken power. Then come the first wounds and a heart, and a crowd for the super shot."""
    set_strength(1, 0)
    Strength.hurt = 4
    unarmed = formation("stinger", vee(5, 3.6, 3.6), way=hook(-1), then=patrol((0.4, 0), (-0.4, 0)), **stats(1))
    return [supply(turn(unarmed), POWER), supply(turn(wings("wasp", 4, shoots=False)), POWER, POWER),
            supply(turn(curtain("mantis", 5, 1, 2, 3)), HEALING), supply(turn(wheel("moth", 12)), POWER, POWER),
            supply(turn(guest_of_gold("moth", 5)), SUPER), supply(turn(after(1.5, figure("stinger", "moth", FIGURES["heart"]))), POWER),
            boss_turn(LYCARUS, 1500, 3)]


def try_out():
    """Power at once, so that every form of the ship's weapon is seen within a minute."""
    set_strength(5, 0.5)
    Strength.hurt = 6
    return [supply(turn(wings("stinger", 4, shoots=False)), POWER, POWER, POWER), supply(turn(wheel("wasp", 14)), POWER, POWER, POWER),
            supply(turn(figure("mantis", "moth", FIGURES["arrow"])), POWER, SUPER), boss_turn(RED_FALCON, 2200, 6)]


def heroic(number, known):
    """The ladder opens after stage 10. It is flown with ships that are less raised than the best, so it rises more slowly than the campaign."""
    like, chance = min(4 + number * 9 // 10, RAISED[HEROIC_SHIPS[str(number)]]), random.Random(number)
    met = known[min(10 + number * 3 // 2, len(known) - 1)]
    drawn = {}
    for signs, words in [("ABC", FORMATIONS), ("ST", SPECIALS), ("X", TRAPS), ("K", CAPTAINS)]:
        drawn |= zip(signs, chance.sample([word for word in words if word in met], len(signs)))
    patterns = lines(stage_plan.HEROIC)
    line = "".join(drawn.get(sign, sign) for sign in patterns[(number - 1) % len(patterns)])
    turns = write_turns(line, like, set(met), " ".join(chance.sample(DRAWN, 4)), heroic=True)
    return [timed(made, 13 + 7 * text.count("+")) for made, text in zip(turns, line.split())]


def main():
    stage("tutorial", tutorial())
    stage("try_out", try_out())
    known = [set()]  # the words that have been met, after each stage
    for number, line in enumerate((line for _, page in stage_plan.PAGES for line in lines(page)), 1):
        known.append(set(known[-1]))
        turns = barraged(write_turns(line, number, known[-1]), known[-2])
        stage(number, turns + ([stage_boss(number)] if number % 5 == 0 else []))
    for number in range(1, HEROIC_STAGES + 1):
        stage(f"heroic/{number}", heroic(number, known))
    for page, line in enumerate(lines(stage_plan.CHALLENGES), 1):
        stage(f"challenge/{page}", write_turns(line, 10 * page - 6, set(known[10 * page])))


if __name__ == "__main__":
    main()
