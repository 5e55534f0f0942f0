#!/usr/bin/env python3
"""The eight drones as menus show them, 96 units: rewards/Drone_N whole, and drone_parts/N_P, the three broken
parts that its boss drops (body, wing, weapon). The rows are those of hull.py."""
from hull import outlines, pieces
from pen import Drawing, Tone, ring
from rewards.token_art import SIZE, Group, craft, moved


def half(points):
    return [p for p in points if p[0] >= -0.01]


def saw(x, y, r):
    return [moved([(0, -reach, 0.3)], x, y, turn=n * 36 + lead)[0] for n in range(10) for lead, reach in ((0, r), (4, r * 0.74))]


# Wing and weapon stand on the right side and are mirrored, but for weapons that lie on the middle line.
DRONES = [
    dict(tone=Tone("#FFF1EC", "#E8705E", "#4A1422", "#FFE46B"),  # seeking missiles
         wing=[("plate", [(10, -6), (26, -12), (43, 4), (39, 28), (29, 12), (10, 14)], -0.1), ("lamp", [(30, -4), (39, 5), (37.5, 15), (35, 6)])],
         weapon=[("plate", [(15, 4), (15, -22), (20, -35), (25, -22), (25, 4), (28, 10), (12, 10)], 0.45), ("lamp", [(17, -23), (20, -31), (23, -23)]), ("groove", [(16, -8), (24, -8)])],
         body=[("nozzle", 0, 24, 12), ("hull", [(0, -22, 8), (14, -12, 8), (16, 10, 8), (6, 26), (0, 26)], 0.25), ("hgroove", [(13, 8), (5, 14), (4, 24)]), ("eye", 0, -2, 5.6)]),
    dict(tone=Tone("#F0FFF6", "#62D8A0", "#0F4438", "#C8FF7A"),  # waves that heal
         wing=[("plate", [(10, 18), (25, 8, 12), (28, -14, 14), (13, -40, 0.5), (40, -24, 18), (45, 10, 18), (22, 34, 10), (8, 30)], 0), ("lamp", [(29, -23), (36, -13, 6), (37, 8, 6), (27, 21), (33.5, 6, 6), (33, -12, 6)])],
         weapon=[("plate", [(-4, -8), (-4, -20), (-13, -30), (0, -25), (13, -30), (4, -20), (4, -8)], 0.3), ("core", 0, -32, 3.6)],
         body=[("hull", [(0, -15, 10), (16, -8, 10), (17, 14, 10), (0, 38, 3)], 0.3), ("hpanel", [(0, -8, 5), (11, -4, 6), (11, 11, 6), (0, 16, 5)]),
               ("hlamp", [(0, -4), (2.6, -4), (2.6, 1.4), (8, 1.4), (8, 6.6), (2.6, 6.6), (2.6, 12), (0, 12)])]),
    dict(tone=Tone("#F0FBFF", "#58B0F0", "#10285A", "#8FF6FF"),  # laser and dash
         wing=[("plate", [(6, 16), (24, 30), (25, 43, 0.5), (6, 29)], -0.3), ("plate", [(6, -8), (20, 4), (41, 33, 0.5), (20, 19), (6, 18)], 0), ("lamp", [(13, 3), (19, 8), (31, 23), (18, 12)])],
         weapon=[("plate", [(2.5, -8), (3, -45, 0.5), (10, -24), (10, -6)], 0.3), ("plate", [(-2.5, -8), (-3, -45, 0.5), (-10, -24), (-10, -6)], 0.3), ("hlamp", [(0, -41), (1.2, -38), (1.2, -10), (0, -10)])],
         body=[("nozzle", 0, 28, 10), ("hull", [(0, -17), (13, -4), (11, 18), (5, 30), (0, 30)], 0.25), ("hpanel", [(0, 15), (5, 16), (3, 26), (0, 26)]), ("eye", 0, 2, 4.6)]),
    dict(tone=Tone("#FFF6E8", "#E0A050", "#452410", "#FF6A4A"),  # saw blades
         wing=[("plate", [(6, 4), (24, -14), (31, -7), (14, 16)], -0.3), ("plate", [(8, 14), (22, 20), (23, 38), (8, 27)], -0.1), ("lamp", [(14, 21), (19, 23), (19.5, 30), (14, 26)])],
         weapon=[("plate", saw(26, -15, 20), 0.6), ("eye", 26, -15, 3.6)],
         body=[("nozzle", 0, 30, 10), ("hull", [(0, -8), (11, -6), (16, 10), (9, 31), (0, 31)], 0.1), ("hpanel", [(0, 3), (11, 1), (10, 11), (0, 15)]), ("hlamp", [(0, 7), (8, 4.6), (7.4, 8.6), (0, 11.4)]), ("hgroove", [(3, 19), (3, 28)])]),
    dict(tone=Tone("#FBFFE0", "#A8B840", "#2A3212", "#FFE14D"),  # shotgun and warhead
         wing=[("plate", [(16, -10), (33, -14), (42, -4), (42, 20), (33, 30), (16, 24)], -0.15), ("panel", [(27, -5), (37, -2), (37, 18), (27, 21)]), ("lamp", [(29, 0), (35, 3), (35, 6), (29, 3)]), ("lamp", [(29, 9), (35, 12), (35, 15), (29, 12)])],
         weapon=[("barrel", 7, -12, 11, 27), ("barrel", -7, -12, 11, 27), ("plate", [(-15, -29), (15, -29), (15, -22), (-15, -22)], 0.2)],
         body=[("nozzle", 0, 29, 15), ("hull", half(moved(ring(8, 26, 22.5), 0, 7)), 0.2), ("hpanel", half(moved(ring(12, 18), 0, 7))),
               *[("lamp", moved([(-2.4, -5), (-7, -13.5), (0, -15.5, 5), (7, -13.5), (2.4, -5)], 0, 7, turn=turn)) for turn in (60, 180, 300)], ("core", 0, 7, 2.6)]),
    dict(tone=Tone("#F6EEFF", "#9A78E8", "#24145A", "#FF8AE0"),  # missile racks and a beam
         wing=[*[("barrel", x, -14, 4.6, 11) for x in (25, 32, 39)], ("plate", [(8, -2), (22, -4), (22, 8), (8, 12)], -0.4), ("plate", [(20, -16), (44, -16), (44, 8), (34, 22), (20, 14)], 0), ("panel", [(24, -10), (40, -10), (40, 2), (24, 2)]), ("lamp", [(26, 7), (39, 7), (37, 10), (26, 10)])],
         weapon=[("plate", [(-7, 0), (-7, -24), (-12, -30), (-10, -41), (-5, -31), (5, -31), (10, -41), (12, -30), (7, -24), (7, 0)], 0.2), ("hlamp", [(0, -26), (2, -26), (2, -8), (0, -8)]), ("core", 0, -37, 3.4)],
         body=[("hull", [(0, -10), (14, -8), (14, 16), (0, 41, 1)], 0.25), ("hgroove", [(11, 15), (3, 20), (0, 32)]), ("eye", 0, 5, 5)]),
    dict(tone=Tone("#FFFFFF", "#A8B4D8", "#232848", "#FF4F6E"),  # the sword
         wing=[("plate", [(8, 20), (30, 22), (36, 36), (10, 31)], -0.35), ("plate", [(6, 10), (26, 6), (40, -14, 0.5), (38, 12, 8), (24, 21), (6, 23)], -0.05), ("lamp", [(18, 13), (29, 10), (35.5, 1), (32, 13), (18, 16.5)])],
         weapon=[("plate", [(-7, 10), (-8, -30), (0, -46, 0.5), (8, -30), (7, 10)], 0.65), ("hlamp", [(0, -35), (1.8, -29), (1.8, 6), (0, 6)])],
         body=[("hull", [(0, 24), (4, 24), (4, 38), (7, 41), (0, 46)], -0.2), ("hull", [(0, 6), (7, 4), (15, -5, 0.5), (14, 18), (0, 31)], 0.15), ("eye", 0, 16, 4.2)]),
    dict(tone=Tone("#FFF0FA", "#E070B8", "#48123E", "#7CF6FF"),  # fists
         wing=[("plate", [(12, 6), (30, 12), (29, -6), (38, -6), (40, 20, 6), (30, 25), (12, 18)], -0.3), ("eye", 33, 17, 2.6)],
         weapon=[("plate", [(17, -23), (23, -23), (26, -9), (19, -12)], -0.1), ("plate", [(22, -35, 5), (45, -35, 5), (45, -12, 5), (40, -4), (27, -4), (22, -12, 5)], 0.25),
                 *[("groove", [(x, -34), (x, -23)]) for x in (28, 33.5, 39)], ("lamp", [(26, -17), (41, -17), (39, -12), (28, -12)])],
         body=[("nozzle", 0, 29, 12), ("hull", [(0, -12, 10), (18, -8, 12), (20, 20, 12), (0, 32, 10)], 0.2), ("hpanel", [(0, 0), (14, -2, 4), (14, 12, 4), (0, 14)]), ("core", 6.5, 6, 3), ("core", -6.5, 6, 3), ("hgroove", [(0, 22), (8, 21)])]),
]


def whole(drone):
    return [(drone["wing"], -1), (drone["wing"], 1), (drone["weapon"], -1), (drone["weapon"], 1), (drone["body"], 1)]


def broken_part(rows, tone):
    """One piece alone, as large as the picture allows, tilted and sparking."""
    measure = Drawing(SIZE)
    measure.edge = 1.3
    pieces(measure, tone, rows)
    xs, ys = zip(*measure.marks)
    picture = Drawing(SIZE)
    picture.edge = 1.1
    picture.glow(0, 0, 47, tone.accent, 0.6)
    with Group(picture, scale=min(1.9, 70 / max(max(xs) - min(xs), max(ys) - min(ys))), turn=24):
        with Group(picture, -(max(xs) + min(xs)) / 2, -(max(ys) + min(ys)) / 2):
            picture.aura(outlines(rows), "#050512", 1.6, 0.9)
            pieces(picture, tone, rows)
    for x, y, size in ((-29, 24, 1), (31, -22, 0.7), (25, 31, 0.55)):
        picture.plate(moved([(-5, -4), (6, -2), (0, 7)], x, y, size, x * 3), tone, 0.9, 0.2, 0.5)
    picture.path(moved(ring(4, 9, 0, 2), -24, -24), "#FFFFFF")
    return picture


def main():
    for index, drone in enumerate(DRONES):
        picture = Drawing(SIZE)
        craft(picture, drone["tone"], whole(drone))
        picture.write(f"rewards/Drone_{index}")
        for part, name in enumerate(("body", "wing", "weapon")):
            broken_part(drone[name], drone["tone"]).write(f"drone_parts/{index}_{part}")


if __name__ == "__main__":
    main()
