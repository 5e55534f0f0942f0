#!/usr/bin/env python3
"""The five wings, 160 by 120 units: whole for cards (wings/NAME), in parts for their skeletons, and small as rewards."""
from item_pen import *
from pen import ring


def feathers(root, kind, shape, spread):
    """Copies of one feather about a root: turn, scale and tone of each, from the back."""
    return [("at", *root, turn, size, [("tone", tone), (kind, shape)]) for turn, size, tone in spread]


FEATHER = "M0 0Q-10 -26 0 -54Q11 -28 0 0Z"
SHARD = [(0, 0), (-8, -34), (0, -60), (8, -34)]
FROST, DEEP_FROST = lit(ICE, "#9FE4FF"), lit(ICE, "#4F9BFF")
MINT = Tone("#FFFFFF", "#B4F5CC", "#2E8A66", "#6CFF9A")

# A wing's material, its right side, and the clasp in the middle.
WINGS = {
    "WingBase": (STEEL, [
        ("plate", [(8, 6), (44, 14), (54, 30), (10, 22)], -0.3), ("plate", [(6, -12), (40, -20), (72, -12, 1), (52, 6), (8, 10)]), ("panel", [(18, -7), (40, -12), (54, -9), (46, 0), (18, 3)]), ("lamp", box(34, -4, 24, 3, 1))],
        [("hull", [(0, -20), (11, -12), (11, 16), (0, 26)], 0.2), ("eye", 0, 1, 4)]),
    "WingFreezeEnemy": (FROST,
        feathers((10, 6), "gem", SHARD, [(140, 0.7, DEEP_FROST), (112, 0.9, FROST), (86, 1.05, DEEP_FROST), (60, 1.2, FROST), (32, 0.95, FROST)]),
        [("tone", lit(BLUE, "#D8FBFF")), ("plate", moved(ring(6, 19), 0, 4)), ("at", 0, 4, 0, 1.15, [SNOWFLAKE])]),
    "WingBuffShield": (lit(GOLD, "#6FF3FF"), [
        ("tone", lit(BLUE, "#6FF3FF")), *[row for x, y, r in ((34, 26, 15), (57, 6, 17), (54, -26, 20), (28, -6, 19)) for row in (("plate", moved(ring(6, r), x, y)), ("lamp", moved(ring(6, r * 0.42), x, y)))],
        ("tone", GOLD), ("plate", sharp([(6, -6), (24, -32), (52, -52), (74, -42), (52, -43), (30, -24), (12, 6)]))],
        [("hull", [(0, -20), (16, -14), (15, 12, 10), (0, 30)]), ("gem", moved(ring(4, 10), 0, 2))]),
    "WingHeal": (MINT, [
        *feathers((14, 4), "plate", FEATHER, [(150, 0.75, GREEN), (128, 0.9, MINT), (106, 1.02, GREEN), (86, 1.12, MINT), (68, 1.2, MINT), (50, 1.36, PEARL)]),
        *feathers((10, 4), "plate", FEATHER, [(115, 0.55, PEARL), (85, 0.62, PEARL), (55, 0.72, PEARL)])],
        [("tone", lit(GOLD, "#3DDC84")), ("disc", 0, 4, 17), ("orb", 0, 4, 13), ("beam", "M0 -3V11M-7 4H7", 5)]),
    "WingEvil": (lit(BLOOD, "#FF5A3C"), [
        ("plate", "M8 -2L40 -42Q72 -30 75 14Q62 2 54 32Q42 12 30 38Q22 16 8 20Z", 0.2), ("beam", "M42 -26L62 0M39 -22L44 10", 1.8), ("tone", DARK), ("pipe", "M8 2L40 -40Q68 -28 73 10", 6),
        ("pipe", "M40 -40L54 28M40 -40L30 33", 3.6), ("tone", PEARL), ("plate", sharp([(35, -40), (38, -56), (45, -40)]))],
        [("tone", lit(DARK, "#FF5A3C")), ("hull", [(0, -10), (7, -12), (15, -28, 1), (16, 8), (0, 34, 1)], 0.2), ("eye", 0, 5, 5)]),
}

if __name__ == "__main__":
    for name, (tone, side, clasp) in WINGS.items():
        for folder, size, scale in (("wings", (160, 120), 1), ("rewards", (96, 96), 0.59)):
            whole = Drawing(*size)
            rimmed(whole, tone, [("both", ("at", 0, 0, 0, 1, side)), *clasp], f"scale({scale})")
            whole.write(f"{folder}/{name}")
        for part, rows, mirror, joint, corners in (("left", side, -1, (-10, 4), [(-78, -58), (0, 46)]), ("right", side, 1, (10, 4), [(0, -58), (78, 46)]),
                                                   ("clasp", clasp, 1, (0, 0), [(-22, -30), (22, 36)])):
            d = Drawing(160, 120)
            rimmed(d, tone, rows, f"scale({mirror} 1)")
            d.marks = corners
            d.crop(joint, 3)
            d.write(f"wings/{name}/{part}")
