#!/usr/bin/env python3
"""Cyber Fly: green chitin, faceted eyes, and wings of glass with circuits for veins. Enraged, it is black and runs hot."""
import math

from big_bosses.red_falcon import both_sides
from bosses import draw_boss
from pen import Tone, mix, ring, smooth


def glass_wing(root, tip, width, color):
    def draw(d, side):
        (ax, ay), (bx, by) = root, tip
        length = math.hypot(bx - ax, by - ay)

        def at(along, across):
            return (side * (ax + (bx - ax) * along - (by - ay) / length * across * width), ay + (by - ay) * along + (bx - ax) / length * across * width)
        outline = [at(0, -0.06), (*at(0.6, -0.42), 60), (*at(1.03, -0.3), 30), (*at(0.98, 0.4), 36), (*at(0.45, 0.55), 60), at(0, 0.08)]
        d.marks += [point[:2] for point in outline]
        d.path(smooth(outline), d.linear([(color, 0.5), ("#7A6CFF", 0.25), ("#FFFFFF", 0.4)], 0, 0, 1, 1), stroke=mix(color, "#FFFFFF", 0.6), stroke_width=2.2)
        for bend, across, end in ((0.3, -0.22, 0.88), (0.5, 0.0, 0.93), (0.36, 0.2, 0.84), (0.2, 0.35, 0.62)):
            d.path(smooth([at(0.02, 0), at(bend, across * 0.3), at(bend + 0.1, across), at(end, across)], 1, closed=False), stroke=color, stroke_width=1.6)
            d.core(*at(end, across), 2.6, color)
    return draw


def compound_eye(x, y, radius, color):
    def draw(d, side):
        at = x * side
        d.marks += [(at - radius * 1.3, y - radius * 1.4), (at + radius * 1.3, y + radius * 1.4)]
        d.glow(at, y, radius * 1.4, color, 1)
        shape = f'<ellipse cx="{at}" cy="{y}" rx="{radius}" ry="{radius * 1.2}"'
        fill = d.radial(["#FFFFFF", (color, 1, 0.4), mix(color, "#10000A", 0.8)], 0.42, 0.32, 0.7)
        d.add(f'{shape} fill="{fill}" stroke="#E8FFF0" stroke-width="2"/>')
        cells = "".join(smooth([(at + column * 8.66 + row % 2 * 4.33 + dx, y + row * 7.5 + dy) for dx, dy in ring(6, 5)], 0) for row in range(-5, 6) for column in range(-4, 5))
        d.path(cells, stroke="#20020E", stroke_width=0.8, opacity=0.55, clip_path=d.define(f'<clipPath id="ID">{shape}/></clipPath>'))
    return draw


def leg(hip, knee, foot):
    (ax, ay), (bx, by), (cx, cy) = hip, knee, foot
    return [("plate", [(bx - 6, by - 2), (bx + 7, by - 2), ((bx + cx) / 2 + 9, (by + cy) / 2, 14), (cx, cy, 0.5), ((bx + cx) / 2, (by + cy) / 2, 14)], 0.15),
            ("plate", [(ax, ay - 8), (bx + 3, by - 7), (bx - 2, by + 7), (ax - 3, ay + 8)], 0.1), ("eye", bx, by, 3.4)]


def parts(enraged):
    light, eyes = ("#FFD82A", "#FFB01C") if enraged else ("#4CFFE0", "#FF2A8A")
    shell = Tone("#D8D0A8", "#44402E", "#0A0A08", light) if enraged else Tone("#D0FFC0", "#1C9E62", "#04221E", light)
    iron = Tone("#B8D0D8", "#34465A", "#060C16", light)
    segments = []
    for y, w in ((-176, 22), (-154, 38), (-128, 50), (-100, 54), (-72, 48)):
        segments += [("hull", [(0, y - 14), (w * 0.8, y - 8, 10), (w, y + 22), (0, y + 32, 10)], -0.05), ("hlamp", [(0, y + 2), (w * 0.7, y), (w * 0.74, y + 4), (0, y + (12 if enraged else 7))])]
    return [
        ("wing_low", (34, -20), "both", [glass_wing((34, -20), (204, -34), 62, light)]),
        ("legs", (30, 10), "both", [iron, *leg((34, -34), (86, -74), (92, -136)), *leg((34, 16), (84, 74), (76, 150)), *leg((24, 40), (56, 116), (30, 176))]),
        ("abdomen", (0, -50), "one", [iron, ("hull", [(0, -212, 0.5), (9, -180), (0, -170)], 0.3), shell, *segments]),
        ("wing", (30, -36), "both", [glass_wing((30, -36), (186, -156), 84, light)]),
        ("pod", (56, 4), "both", [
            iron, ("plate", [(44, -8), (112, 6), (112, 24), (44, 14)], 0.1), *[("barrel", x, 56, 11, -30) for x in (116, 131, 146)],
            shell, ("plate", [(131, -14, 8), (158, 6, 8), (158, 62), (104, 62), (104, 6, 8)], 0.05), ("panel", [(111, 38), (151, 38), (151, 55), (111, 55)]),
            *[("lamp", [(x, 41), (x + 6, 41), (x + 2, 52), (x - 4, 52)]) for x in (119, 130, 141)], ("eye", 131, 16, 7)]),
        ("thorax", (0, 0), "one", [
            shell, ("hull", [(0, -62), (34, -58, 12), (58, -22, 16), (52, 28, 14), (24, 50), (0, 52)], 0.05), ("hgroove", [(26, -52), (38, -20), (32, 30)]),
            iron, ("eye", 32, -36, 5), ("eye", -32, -36, 5), ("hull", [(0, -44), (18, -32), (22, 4), (0, 28)], 0.0), ("eye", 0, -10, 9)]),
        ("mandible", (14, 104), "both", [iron, ("plate", [(10, 98), (28, 100), (36, 128, 14), (12, 158, 0.5), (20, 128, 8)], 0.4)]),
        ("head", (0, 50), "one", [
            iron, ("barrel", 0, 104, 10, -44), shell, ("hull", [(0, 34), (34, 38, 12), (46, 76, 14), (20, 114), (0, 120)], 0.1),
            compound_eye(33, 72, 26, eyes), compound_eye(-33, 72, 26, eyes),
            ("hull", [(0, 40), (16, 42), (7, 72), (13, 104), (0, 116)], 0.25), *both_sides("lamp", [(2, 48), (8, 48), (4, 58)])]),
    ]


if __name__ == "__main__":
    for name, enraged, aura in (("cyber_fly", False, "#2AE0A0"), ("cyber_fly/enraged", True, "#FFC01C")):
        draw_boss(name, 430, Tone("#FFFFFF", "#888888", "#000000", aura), 1.9, parts(enraged))
