#!/usr/bin/env python3
"""The piggy bank's four tiers and the parts of its skeleton, and the sign of the no-ads banner."""
from pen import Drawing, Tone
from stage_hud import GOLD, ICE, PINK, STEEL, STUN, piggy

RED = Tone("#FFB0B8", "#F0384E", "#701030", "#FFFFFF")
HEAP = [(-62, 64, 15), (56, 64, 16), (-8, 68, 14), (-78, 46, 10), (76, 48, 10), (-34, 72, 11), (28, 73, 10)]


def gem(d, x, y, size):
    outline = [(-1, -0.2), (-0.55, -0.75), (0.55, -0.75), (1, -0.2), (0, 0.95)]
    d.plate([(x + a * size, y + b * size) for a, b in outline], STUN, 1.2, 0.1)
    return d


def no_ads():
    d = Drawing(170)
    d.plate([(-56, -40), (56, -40), (56, 40), (-56, 40)], STEEL, 2, -0.2, radius=12)
    d.plate([(-16, -24), (26, 0), (-16, 24)], GOLD, 1.6, 0.2, radius=4)
    d.band(72, 12, RED)
    d.plate([(-53, -44), (-44, -53), (53, 44), (44, 53)], RED, 1.2, 0.1)
    d.write("piggy_bank/no_ads", 1.3)


def main():
    for tier, tone in enumerate([PINK, ICE, STEEL, GOLD]):
        d = gem(piggy(Drawing(190), tone), -5, -62, 16)
        for place in HEAP[:1 + 2 * tier]:
            gem(d, *place)
        d.write(f"piggy_bank/tier{tier + 1}", 1.8)
    piggy(Drawing(170)).write("piggy_bank/pig/body")
    d = gem(Drawing(170), -5, -60, 16)
    d.crop((-5, -60))
    d.write("piggy_bank/pig/gem")
    no_ads()


if __name__ == "__main__":
    main()
