#!/usr/bin/env python3
"""Spider Queen: amethyst armour on eight long legs, a golden crown, venom that shines through; her brood and her webs."""
import math
import random

from bosses import draw_boss
from pen import Drawing, Tone, mirrored, ring, smooth

VENOM, SILK = "#7CFF5A", "#D8FFE6"
AMETHYST = Tone("#E3C4FF", "#5B2A96", "#12052A", VENOM)
GOLD = Tone("#FFF4C2", "#E0A428", "#452404", VENOM)
IVORY = Tone("#FFFFFF", "#CFC8E6", "#3A2F5C", VENOM)
BROOD = Tone("#E4FFC8", "#4FA832", "#0B2A12", "#F4FF7A")
RUNNER = Tone("#FFD9F2", "#B02E8C", "#2C0626", VENOM)


def limb(start, end, profile):
    """An outline along a line: the profile gives the half width at shares of the way."""
    (ax, ay), (bx, by) = start, end
    length = math.dist(start, end)
    nx, ny = (ay - by) / length, (bx - ax) / length
    edge = lambda side: [(ax + (bx - ax) * t + nx * w * side, ay + (by - ay) * t + ny * w * side) for t, w in profile]
    return edge(1) + edge(-1)[::-1]


def oval(x, y, width, height, corners=14):
    return [(x + px * width, y + py * height, 40) for px, py in ring(corners, 1)]


def leg(number, hip, knee, tip):
    thigh = [("plate", limb(hip, knee, [(0, 7), (0.3, 8), (0.62, 13), (1, 8)]), -0.1),
             ("lamp", limb(hip, knee, [(0.42, 0.8), (0.62, 2.8), (0.8, 0.8)]))]
    shin = [GOLD, ("plate", limb(knee, tip, [(0.5, 6.5), (0.72, 5.5), (1, 0.4)]), 0.1, 1),
            AMETHYST, ("plate", limb(knee, tip, [(-0.24, 0.5), (0, 11), (0.22, 12), (0.6, 7.5), (0.7, 0.5)]), 0.08, 1),
            ("groove", limb(knee, tip, [(0.16, 0), (0.56, 0)])[:2]), ("eye", *knee, 4)]
    return [(f"thigh{number}", hip, "both", thigh), (f"shin{number}", knee, "both", shin)]


def crown():
    points = [(0, -8, 1), (9, 20), (22, 2, 1), (23, 26), (40, 14, 1), (31, 48), (0, 56)]
    return [GOLD, ("hull", points, 0.12), ("hgroove", [(0, 46), (29, 39)]), ("eye", 0, 30, 4.6)]


PARTS = [
    *leg(4, (30, -4), (128, -88), (156, -198)),
    *leg(3, (38, 10), (144, -46), (208, 34)),
    *leg(2, (38, 28), (136, 30), (176, 146)),
    *leg(1, (30, 44), (96, 88), (76, 204)),
    ("abdomen", (0, -14), "one", [
        GOLD, ("hull", [(0, -204, 1), (10, -176), (16, -160), (0, -150)], 0.0),
        *[("plate", limb((s * x, y), (s * (x + dx), y + dy), [(0, 10), (1, 0.4)]), 0.0, 1)
          for s in (1, -1) for x, y, dx, dy in ((34, -150, 20, -36), (58, -120, 30, -24))],
        AMETHYST, ("hull", [(0, -174, 30), (42, -164, 30), (74, -118, 30), (74, -66, 30), (44, -22, 20), (0, -8, 10)], -0.05),
        ("hgroove", [(40, -152), (54, -120), (56, -72), (34, -34)]),
        *[("lamp", [(s * 60, y), (s * 67, y - 4), (s * 67, y + 7), (s * 60, y + 11)]) for s in (1, -1) for y in (-112, -95, -78)],
        ("hpanel", [(0, -160), (30, -148), (44, -118), (44, -74), (26, -40), (0, -28)]),
        ("hlamp", [(0, -138), (27, -142), (6, -102), (0, -102)]), ("hlamp", [(0, -86), (6, -86), (24, -50), (0, -54)]),
        GOLD, ("hull", [(0, -114, 1), (20, -94, 1), (0, -74, 1)], 0.15), ("eye", 0, -94, 6.4)]),
    ("fang", (16, 92), "both", [
        IVORY, ("plate", [(9, 104), (28, 100), (29, 126, 12), (7, 154, 1), (15, 126, 10)], 0.15),
        AMETHYST, ("plate", [(4, 84), (28, 80), (33, 102), (20, 116), (6, 106)], 0.0, 5), ("lamp", [(17, 100), (24, 98), (20, 108)])]),
    ("body", (0, 0), "one", [
        ("hull", [(0, -30), (28, -26), (52, 0), (52, 34), (36, 60), (0, 66)], -0.08),
        ("hpanel", [(0, -20), (24, -16), (41, 4), (41, 32), (0, 44)])]),
    ("head", (0, 50), "one", [
        ("hull", [(0, 38), (30, 40), (40, 66), (26, 96), (0, 106)], 0.18, 6), *crown(), AMETHYST,
        ("hpanel", [(0, 66), (33, 56), (32, 74), (20, 91), (0, 96)]),
        *[("core", s * x, y, r) for s in (1, -1) for x, y, r in ((26, 66, 3), (21, 81, 2.8), (5, 90, 2), (10, 75, 6))]]),
]


def child(name, tone, abdomen):
    """A small spider; its legs step in two sets."""
    def legs(*which):
        return [row for hip, knee, tip in which for row in (
            ("plate", limb(hip, knee, [(0, 2), (1, 2.8)]), -0.1, 1),
            ("plate", limb(knee, tip, [(-0.15, 0.4), (0.1, 3.2), (1, 0.3)]), 0.15, 1))]
    draw_boss(f"spider_queen/{name}", 96, AMETHYST, 1.2, [
        ("outer", (0, 6), "both", legs(((6, 10), (21, 20), (19, 40)), ((8, 4), (30, -8), (43, 3)))),
        ("inner", (0, 6), "both", legs(((8, 7), (29, 8), (38, 27)), ((6, 0), (24, -21), (36, -33)))),
        ("sac", (0, -6), "one", [tone, *abdomen]),
        ("head", (0, 8), "one", [
            IVORY, *[("plate", [(s * 2, 17), (s * 8, 16), (s * 3, 30, 1)], 0.2, 1) for s in (1, -1)],
            AMETHYST, ("hull", [(0, -2), (10, 0), (12, 12), (6, 21), (0, 22)], 0.15), ("core", 4.5, 13, 2.2), ("core", -4.5, 13, 2.2)])])


def strands(d, radius, spokes, rings, width, seed):
    """Spokes, and threads that sag between them."""
    chance = random.Random(seed)
    ends = [(x * reach, y * reach) for x, y in ring(spokes, radius, 8) for reach in [chance.uniform(0.88, 1)]]
    threads = "".join(f"M0 0L{x:.1f} {y:.1f}" for x, y in ends)
    for n in range(1, rings + 1):
        t = 0.9 * (n / rings) ** 1.15
        for (ax, ay), (bx, by) in zip(ends, ends[1:] + ends[:1]):
            threads += f"M{ax * t:.1f} {ay * t:.1f}Q{(ax + bx) * t * 0.42:.1f} {(ay + by) * t * 0.42:.1f} {bx * t:.1f} {by * t:.1f}"
            if chance.random() < 0.22:
                d.core(ax * t, ay * t, width * 1.1, VENOM)
    d.path(threads, stroke=VENOM, stroke_width=width * 2.4, opacity=0.35, filter=d.blur(width * 1.5))
    d.path(threads, stroke=SILK, stroke_width=width, stroke_linecap="round")


def web():
    d = Drawing(440)
    d.glow(0, 0, 200, VENOM, 0.22)
    strands(d, 212, 11, 7, 1.7, 3)
    d.write("bosses/spider_queen/web")


def cocoon():
    """The ball of silk that she guards in."""
    d = Drawing(360, at="0 20")
    d.circle(0, 0, 168, d.radial([(SILK, 0.04), (SILK, 0.1, 0.7), (SILK, 0.55, 1)]))
    for turn in range(0, 180, 20):
        d.add(f'<ellipse rx="168" ry="{70 + turn * 37 % 80}" fill="none" stroke="{SILK}" stroke-width="1.6" opacity="0.6" '
              f'transform="rotate({turn})"/>')
    d.circle(0, 0, 168, "none", stroke=VENOM, stroke_width=7, opacity=0.6, filter=d.blur(3))
    d.circle(0, 0, 168, "none", stroke="#FFFFFF", stroke_width=2.6)
    d.write("bosses/spider_queen/cocoon")


def mark():
    """Where she lands, or a child goes off: in the colours of what kills."""
    d = Drawing(300)
    d.circle(0, 0, 145, d.radial([("#FF3524", 0.08), ("#FF3524", 0.16, 0.7), ("#FF3524", 0.5, 1)]), stroke="#FF8A5C", stroke_width=4)
    for turn in range(0, 360, 45):
        d.path(smooth(mirrored([(0, -138), (11, -138), (0, -104)]), 1), "#FF6A3C", opacity=0.85, transform=f"rotate({turn})")
    d.write("bosses/spider_queen/mark")


if __name__ == "__main__":
    draw_boss("spider_queen", 430, AMETHYST, 2.2, PARTS)
    child("brood", BROOD, [("plate", oval(0, -17, 19, 21), 0.1), ("hgroove", [(8, -34), (13, -18), (8, -2)]), ("eye", 0, -17, 5)])
    child("runner", RUNNER, [("hull", [(0, -46, 1), (7, -28), (20, -32, 1), (14, -18), (21, -10, 1), (8, 0), (0, 2)], 0.1), ("eye", 0, -16, 4.2)])
    web()
    cocoon()
    mark()
