#!/usr/bin/env python3
"""Death Eye: one great eye in a socket of bone, with two more on stalks. Enraged, it is bloodshot and has lost its lids."""
import math

from big_bosses.red_falcon import both_sides
from bosses import draw_boss
from pen import Tone, mix, ring, smooth


def eyeball(x, y, radius, veins, white):
    def draw(d, side):
        at = x * side
        d.marks += [(at - radius, y - radius), (at + radius, y + radius)]
        d.circle(at, y, radius, d.radial(["#FFFFFF", (white, 1, 0.55), (mix(white, "#40103A", 0.55), 1, 0.88), "#200820"], 0.5, 0.44, 0.56))
        for n, (dx, dy) in enumerate(ring(veins, radius * 0.97, 11)):
            bend = 0.12 * (-1) ** n
            d.path(f"M{at + dx:.1f} {y + dy:.1f}l{-dx * 0.16 + dy * bend:.1f} {-dy * 0.16 - dx * bend:.1f}l{-dx * 0.12 - dy * bend:.1f} {-dy * 0.12 + dx * bend:.1f}l{-dx * 0.14:.1f} {-dy * 0.14:.1f}",
                   stroke="#C0204A", stroke_width=radius / 45, opacity=0.7, stroke_linejoin="round")
    return draw


def iris(x, y, radius, color, slit):
    def draw(d, side):
        at = x * side
        d.marks += [(at - radius * 1.4, y - radius * 1.4), (at + radius * 1.4, y + radius * 1.4)]
        d.glow(at, y, radius * 1.5, color, 1)
        d.circle(at, y, radius, d.radial(["#FFFFD0", (color, 1, 0.5), mix(color, "#000010", 0.7)]), stroke="#14061E", stroke_width=radius / 11)
        d.path("".join(f"M{at + dx * 0.45:.1f} {y + dy * 0.45:.1f}L{at + dx:.1f} {y + dy:.1f}" for dx, dy in ring(26, radius * 0.92)), stroke="#14061E", stroke_width=radius / 40, opacity=0.45)
        d.path(smooth([(at, y - radius * 0.9, 0), (at + radius * slit, y, 40), (at, y + radius * 0.9, 0), (at - radius * slit, y, 40)]), "#0A0212")
        d.circle(at - radius * 0.38, y - radius * 0.4, radius * 0.16, "#FFFFFF", opacity=0.9)
    return draw


def polar(degrees, reach, corner=2):
    return (reach * math.sin(math.radians(degrees)), -reach * math.cos(math.radians(degrees)), corner)


def scythes(count, reach):
    return [row for a in range(0, 360, 360 // count) for row in (
        ("plate", [polar(a - 13, 88), polar(a - 8, reach - 26, 22), polar(a + 17, reach, 0.5), polar(a + 8, reach - 36, 14), polar(a + 13, 88)], -0.1),
        ("lamp", [polar(a - 2, 104), polar(a - 1, reach - 34), polar(a + 9, reach - 15), polar(a + 3, reach - 38)]))]


def tendril(points, width):
    """Vertebrae along a way, ending in a sting."""
    rows = []
    for n in reversed(range(len(points) - 1)):
        (ax, ay), (bx, by) = points[n], points[n + 1]
        length, w = math.hypot(bx - ax, by - ay), width * (1 - 0.13 * n)
        nx, ny = (ay - by) / length * w, (bx - ax) / length * w
        end = 0 if n == len(points) - 2 else 0.6
        rows.append(("plate", [(ax + nx, ay + ny), (bx + nx * end, by + ny * end + 3, 1), (bx - nx * end, by - ny * end + 3, 1), (ax - nx, ay - ny)], 0.05))
    return rows


def parts(enraged):
    light = "#FF3A4A" if enraged else "#8CFF3C"
    bone = Tone("#FFFBE8", "#BCAE94", "#382430", light)
    flesh = Tone("#FFA8B8", "#8E1838", "#22040E", light) if enraged else Tone("#D8A8FF", "#5A2490", "#14062A", light)
    white = "#FFB8A8" if enraged else "#EEE8D8"
    lids = [("hull", [(0, -82), (44, -74, 20), (76, -34), (58, -44, 0.5), (46, -40, 0.5), (34, -62, 0.5), (16, -54, 0.5), (0, -68)], 0.1)] if enraged else [
        ("hull", [(0, 84), (50, 72, 30), (82, 8, 1), (44, 54, 30), (0, 58)], 0.0),
        ("hull", [(0, -84), (56, -74, 36), (84, 6, 1), (50, -36, 24), (0, -24, 10)], 0.1), ("hgroove", [(4, -44), (46, -54), (66, -34)])]
    return [
        ("scythes", (0, 0), "one", [flesh, *scythes(10, 186 if enraged else 156)]),
        ("tendril_outer", (52, 70), "both", [bone, *tendril([(50, 66), (70, 96), (78, 124), (74, 150), (84, 174), (104, 196)], 14)]),
        ("tendril_inner", (18, 84), "both", [flesh, *tendril([(18, 80), (26, 112), (22, 140), (28, 166), (40, 186), (34, 210)], 13)]),
        ("stalk", (84, 0), "both", [
            bone, *tendril([(80, -6), (108, -18), (134, -12), (152, 8), (160, 30), (160, 50)], 14),
            *[("plate", [(160 + x * 0.6 - y * 0.25, 56 + y * 0.6 + x * 0.25), (160 + x, 56 + y, 0.5), (160 + x * 0.6 + y * 0.25, 56 + y * 0.6 - x * 0.25)], 0.1) for x, y in ring(6, 48, 30)],
            flesh, ("plate", [(160 + x, 56 + y, 12) for x, y in ring(8, 34)], 0.1), eyeball(160, 56, 25, 7, white), iris(160, 60, 14, light, 0.5)]),
        ("horn", (62, -66), "both", [
            bone, ("plate", [(40, -80), (84, -108, 24), (92, -150, 20), (74, -200, 0.5), (124, -152, 30), (122, -92, 30), (82, -44)], 0.05),
            ("groove", [(74, -98), (104, -74)]), ("groove", [(90, -134), (118, -138)]), ("eye", 102, -108, 9 if enraged else 4)]),
        ("socket", (0, 0), "one", [
            bone, ("hull", [(0, -134, 0.5), (16, -102), (56, -92), (92, -56), (104, -4), (92, 48), (66, 80), (58, 112, 0.5), (40, 94), (22, 100), (12, 126, 0.5), (0, 102)], 0.0),
            *[("eye", *polar(a, 90)[:2], 3) for a in (-120, -90, -60, -30, 0, 30, 60, 90, 120)],
            flesh, ("plate", [(x, y, 14) for x, y in ring(16, 83)], -0.6), eyeball(0, 0, 75, 22 if enraged else 11, white)]),
        ("iris", (0, 14), "one", [iris(0, 14, 38, light, 0.25 if enraged else 0.55)]),
        ("lids", (0, 0), "one", [flesh, *lids, bone, *both_sides("plate", [(22, 84), (38, 78), (26, 54 if enraged else 62, 0.5)], 0.2)]),
    ]


if __name__ == "__main__":
    for name, enraged, aura in (("death_eye", False, "#9A4CFF"), ("death_eye/enraged", True, "#FF2A5A")):
        draw_boss(name, 430, Tone("#FFFFFF", "#888888", "#000000", aura), 1.9, parts(enraged))
