#!/usr/bin/env python3
"""Short levels that each show one idea: ./play --scene TestEnemy --level N. And the path files of groups.

N is a level's place in assets/config/chapters/test.json: list a new one there."""
from waves import *


def paths():
    snake = [(-3, 8), (-2.6, 4), (2.6, 3), (2.6, 0.4), (-2.6, -0.6), (-2.4, -3.4), (1, -4.6), (4, -9)]
    mirrored = [(-x, y) for x, y in snake]
    path_file("snake", stream("stinger", snake, 14))
    path_file("two_snakes", stream("wasp", snake, 10), stream("wasp", mirrored, 10))
    ring = [(2.7 * math.cos(a), 2.4 + 2 * math.sin(a)) for a in [math.pi / 2 - i * math.pi / 4 for i in range(9)]]
    path_file("carousel", stream("orbiter", [(0, 9), (0, 6), *ring, *ring[1:], *ring[1:], (3, -2), (5, -8)], 10, 0.2))
    cross = [stream("drill", [(side * 5.5, y), (side * 2, y - 0.3), (-side * 2, y + 0.3), (-side * 6, y)], 6, 0.15)
             for side, y in ((1, 4.6), (-1, 3.2), (1, 1.8))]
    path_file("crossfire", *cross)
    path_file("jellies", [{"EnemyIndex": index("jelly"), "Behaviour": 4, "Duration": 2.2, "MovementSpeed": 0.8,
                           "Points": [point((x * 1.3, 8)), point((x, 5)), point((x, y))]}
                          for x, y in [(-2.6, 3), (-1.3, 4.2), (0, 3), (1.3, 4.2), (2.6, 3)]])


def main():
    paths()
    side_step = patrol((0.8, 0), (-0.8, 0), seconds=1.6)

    level("test/1", "Formations", [duration(50, turns=[
        turn(formation("stinger", vee(7, 4.2)[:4], way=hook(-1), then=roam(), fire=fan(1, every=3)),
             formation("stinger", vee(7, 4.2)[:3:-1], way=hook(1), then=roam(), fire=fan(1, every=3)), timeout=9),
        turn(formation(["crab", "hammer"], grid(5, 2, 4.6), every=0.05, speed=7, hp=300, then=side_step, fire=fan(3, every=3)), timeout=10),
        turn(formation("prism", circle(8, 2.8), way=spiral(1), every=0.22, speed=7, hp=240, then=roam(0.9), fire=aimed(every=4)), timeout=10),
        turn(formation("moth", row(4, 4.8), way=dive(1), hp=260, then=leave(), fire=fan(5, every=1.6)),
             formation("moth", row(4, 3.4)[::-1], way=dive(-1), hp=260, start=0.8, then=leave(), fire=fan(5, every=1.6)), timeout=10),
    ])])

    level("test/2", "Warnings", [duration(36, turns=[turn(formation("hammer", row(3, 4.6), hp=500, then=side_step), timeout=30)], warnings=[
        warning(1, loose("stinger", hp=100), paths=[0]),
        warning(9, loose("wasp", hp=80, shoots=0.3, every=3), paths=[1]),
        warning(17, turn=turn(formation("anvil", row(3, 4), way=drop, hp=900, speed=3, then=side_step, fire=fan(7, angle=12, every=3)))),
        warning(25, loose("moth", hp=140, speed=1.8, inside=1, outside=0), count=12, seconds=6),
    ])])

    level("test/3", "Chases", [duration(45, turns=[
        turn(formation("stinger", row(5, 4), way=dive(), hp=240, then=roam(1.4, kind=1, rate=0.5, rush=6)), timeout=12),
        turn(formation("drill", row(4, 4.4), hp=400, then=roam(1, kind=2, rate=0.9, rush=2.8)), timeout=12),
    ], warnings=[
        warning(14, loose("wasp", hp=120, roams=0, rushes=1, rate=0.7), count=8),
        warning(24, loose("mantis", hp=160, roams=0, chases=1, rate=1, rush=2.4, chase_time=3), count=6),
    ])])

    element = lambda name, x, kind, numbers: formation(name, [(x, 4)], hp=600, element=kind, numbers=numbers, then=roam(1.1))
    level("test/4", "Elements", [duration(60, turns=[
        turn(element("stinger", -1.4, LIGHTNING, [14, 4, 1, 0]), element("wasp", 1.4, LIGHTNING, [12, 4, 0, 1])),
        turn(element("hammer", -1.4, FIRE, [3, 12, 8]), element("anvil", 1.4, FIRE, [3, 12, 8])),
        turn(element("prism", -1.4, ICE, [7, 2.5, 4.5, 90]), element("shard", 1.4, ICE, [5, 2.5, 4.5, -120])),
        turn(element("jelly", -1.4, POISON, [0.7, 5, 5, 3, 3, 80, 0, 0]), element("jelly", 1.4, POISON, [0.7, 5, 4, 3, 3, -80, 4, 2])),
    ])])

    level("test/5", "Shields and health bars", [duration(45, turns=[
        turn(formation("crab", [(-2.2, 4)], hp=800, shield=[1], then=leave(3)),
             formation("hammer", [(0, 4.4)], hp=800, shield=[2, 2, 3], then=side_step),
             formation("anvil", [(2.2, 4)], hp=800, shield=[3, 600], then=side_step), timeout=20),
        turn(formation("shard", row(5, 4.2), hp=1500, way=dive(), then=roam(0.9)), timeout=20),
    ])])

    level("test/6", "Swarm", [duration(60, often=often(
        loose("wasp", hp=60, roams=3, rushes=1, inside=1, outside=2, speed=1.6, rate=0.3, shoots=0.3, kinds=(1, 1, 1), every=4), 0.7, 8, 14),
        warnings=[warning(6, loose("drill", hp=100), paths=[3]), warning(14, loose("orbiter", hp=120), paths=[2])])])

    level("test/7", "Boss", [
        duration(7, turns=[turn(formation("stinger", vee(5, 4), way=hook(1), then=roam()), timeout=30)],
                 boss={"hp": 2600, "damage": 10}, escort=turn(
                     formation("orbiter", [(-2.4, 3), (2.4, 3)], hp=600, start=4.5, then=patrol((0, 0.8), (0, -0.8)), fire=aimed(2)))),
        duration(8, turns=[turn(formation("moth", row(4, 4), way=dive(), then=leave()), timeout=7)]),
    ])

    level("test/8", "Visitors", [duration(40, turns=[
        turn(formation("moth", [(-2, 4)], golden=True, hp=1200, way=dive(), then=roam(1.8)),
             formation("anvil", [(0, 4.6)], golden=True, hp=1600, start=0.6, then=roam(0.8)),
             formation("shard", [(2, 4)], golden=True, hp=1400, start=1.2, way=dive(-1), then=roam(1.3)), timeout=10),
        turn(formation("prism", circle(6, 3), every=0.1, teleports=True, way=lambda slot: [(0, 3), slot], then=roam(1)), timeout=10),
        turn(formation("drill", row(5, 4), explodes=True, hp=160, then=roam(1.2, kind=1, rate=0.4, rush=4)), timeout=10),
        turn(*[formation("jelly", [slot], start=i * 0.2, hp=200, volley=[8 + i, i, 2.4], then=roam(0.8)) for i, slot in enumerate(row(4, 4))], timeout=10),
    ])])

    level("test/9", "All kinds", [duration(60, turns=[turn(
        *[formation(ENEMIES[4 * family:4 * family + 4], row(4, 5 - 1.6 * family, 4.8), hp=9000, start=0.5 * family, then=side_step) for family in range(3)],
        formation(["moth", "anvil", "shard"], row(3, 0.1, 3.4), golden=True, hp=9000, start=1.5, then=side_step), timeout=60)])])


if __name__ == "__main__":
    main()
