#!/usr/bin/env python3
"""The recipes of the chapter mode's gear: a card with the outline of what it makes."""
from item_pen import *
from pen import mirrored, ring

WHITE = lit(PEARL, "#FFFFFF")
GEAR = {
    "Weapon": (RED, [("plate", [(-22, -12), (22, -12), (22, -2), (2, -1), (0, 5), (-6, 5), (-9, 19), (-21, 18), (-17, -1), (-22, -3)])]),
    "PowerCore": (FIRE, [("plate", ring(6, 21)), ("tone", FIRE), ("orb", 0, 0, 11)]),
    "Armor": (BLUE, [("plate", mirrored([(0, -13), (8, -20), (22, -15), (22, -2), (15, -3), (13, 19), (0, 21)])), ("hgroove", [(11, 5), (0, 8)])]),
    "Skateboard": (VIOLET, [("at", 0, 0, -25, 1, [("both", ("disc", 13, 8, 5.5, -0.3)), ("plate", "M-26 -10L-18 -5H18L26 -10L27 -4L20 3H-20L-27 -4Z")])]),
    "Shoe": (GREEN, [("plate", [(-18, -20), (0, -20), (1, -2), (21, 6, 6), (22, 19), (-19, 19)]), ("groove", [(-17, 12), (20, 12)])]),
    "Glover": (TEAL, [("plate", [(-13, -20, 4), (15, -20, 4), (16, 5), (11, 12), (-9, 12), (-22, -2, 3), (-18, -8, 3), (-13, -3)]), ("plate", box(1, 17, 24, 8), -0.3),
                      *[("groove", [(x, -18), (x, -7)]) for x in (-6, 1, 8)]]),
}
CARD = [(-33, -41, 6), (16, -41), (33, -24), (33, 41, 6), (-33, 41, 6)]

if __name__ == "__main__":
    for name, (tone, sign) in GEAR.items():
        d = Drawing(SIZE)
        rimmed(d, tone, [("plate", CARD, -0.3), ("plate", sharp([(16, -41), (33, -24), (16, -24)]), 0.5), ("groove", [(-24, 32), (24, 32)]),
                         ("groove", [(-24, -31), (4, -31)]), ("at", 0, 2, 0, 1.05, [("tone", WHITE), *sign])])
        d.write(f"gear_recipes/{name}")
