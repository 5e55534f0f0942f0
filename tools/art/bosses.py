#!/usr/bin/env python3
"""Elites, and bosses whole and in parts (bosses/NAME/PART). They face down."""
from hull import outlines, pieces
from pen import Drawing, Tone

CRIMSON = Tone("#FFC2D6", "#B8305E", "#2E0820", "#FFE14D")
BRONZE = Tone("#FFE0A8", "#B8692A", "#331708", "#6BFFEA")
ARMOUR = Tone("#DCCBFF", "#5E47A8", "#140A32", "#FF5A4A")

# Rows as in hull.py with the side they stand on: both sides, or the middle.
ELITES = {
    "queen": (168, CRIMSON, 2.0, [
        ("both", [("plate", [(10, -28), (40, -62, 2), (76, -70, 2), (70, -44), (50, -22), (16, -8)], -0.2), ("panel", [(22, -28), (44, -52), (66, -60), (61, -45), (44, -28), (22, -18)]),
                  ("lamp", [(46, -50, 1), (64, -58, 1), (61, -51, 1), (45, -44, 1)]),
                  ("plate", [(14, -12), (58, -20, 3), (78, -4, 3), (70, 16), (46, 12), (18, 10)], -0.1), ("panel", [(28, -7), (56, -12), (69, -2), (64, 8), (46, 5), (28, 4)]),
                  ("plate", [(16, 12), (42, 18), (62, 44, 2), (58, 72, 1), (46, 44), (18, 34)], -0.25), ("lamp", [(50, 42, 1), (55, 44, 1), (57, 60, 1)])]),
        ("mid", [("hull", [(0, -56, 8), (20, -50), (28, -22), (26, 6), (18, 34), (0, 46)], 0.1), ("hgroove", [(22, -36), (12, -18), (18, 24)]),
                 ("hull", [(0, 18), (14, 10), (20, 30), (12, 56), (0, 76, 1)], 0.25), ("hpanel", [(0, 30), (8, 27), (10, 38), (5, 54), (0, 60)]),
                 ("hull", [(0, -70, 1), (7, -54), (12, -38), (0, -32)], 0.35), ("eye", 0, -8, 9)]),
        ("both", [("eye", 14, 13, 3.4), ("lamp", [(4, 40, 1), (7, 38, 1), (5.4, 50, 1)])])]),
    "bastion": (176, BRONZE, 2.1, [
        ("both", [("barrel", 58, 34, 13, -40), ("barrel", 32, 50, 9, -26),
                  ("plate", [(14, -58), (46, -66), (78, -38), (80, 14), (66, 42), (40, 50), (18, 38)], -0.15),
                  ("panel", [(38, -52), (64, -32), (66, 10), (54, 30), (38, 36)]), ("lamp", [(46, -30, 1), (56, -22, 1), (56, -12, 1), (46, -18, 1)]),
                  ("lamp", [(46, -8, 1), (56, -3, 1), (56, 7, 1), (46, 4, 1)]), ("groove", [(72, -26), (70, 24)]),
                  ("plate", [(24, -76), (40, -76), (42, -50), (22, -50)], -0.3)]),
        ("mid", [("hull", [(0, -70), (26, -64), (36, -30), (34, 20), (22, 54), (0, 62)], 0.1), ("hgroove", [(28, -52), (16, -24), (20, 44)]),
                 ("hpanel", [(0, -58), (16, -54), (13, -38), (0, -36)]), ("hull", [(0, 24), (16, 20), (18, 46), (8, 74), (0, 76)], 0.28),
                 ("hlamp", [(0, 36, 1), (6, 34, 1), (4, 58, 1), (0, 60, 1)]), ("eye", 0, -8, 12)])]),
}

# Each part: its joint, which sides it has, its rows. From the back.
BOSSES = {
    "tyrant": (360, ARMOUR, 2.6, [
        ("engine", (0, -92), "one", [("hull", [(0, -112), (16, -118), (22, -84), (0, -76)], -0.3), ("hlamp", [(0, -122, 1), (9, -121, 1), (8, -115, 1), (0, -115, 1)])]),
        ("wing", (44, -30), "both", [
            ("plate", [(36, -62), (82, -112, 3), (146, -140, 1), (158, -112, 2), (128, -82), (60, -26)], -0.25),
            ("panel", [(62, -64), (94, -100), (138, -122), (142, -108), (116, -84), (70, -46)]), ("lamp", [(96, -94, 1), (134, -114, 1), (136, -107, 1), (98, -85, 1)]),
            ("plate", [(46, -40), (110, -66, 3), (168, -62, 1), (166, -36, 2), (116, -22), (54, 2)], -0.12),
            ("panel", [(76, -38), (114, -53), (154, -50), (152, -39), (112, -29), (76, -18)]), ("lamp", [(112, -46, 1), (148, -45, 1), (147, -40, 1), (112, -38, 1)]),
            ("plate", [(46, -6), (104, -14, 3), (152, 14, 1), (140, 34, 2), (96, 26), (48, 30)], 0.0),
            ("panel", [(72, 1), (104, -3), (134, 16), (128, 23), (98, 16), (72, 17)]), ("lamp", [(102, 4, 1), (126, 18, 1), (122, 20, 1), (100, 10, 1)])]),
        ("cannon", (62, 34), "both", [
            ("plate", [(40, 14), (74, 26), (84, 52), (66, 66), (40, 48)], -0.25), ("groove", [(52, 26), (70, 50)]),
            ("barrel", 84, 92, 20, -38), ("plate", [(66, 40), (84, 32), (102, 40), (106, 82), (98, 100), (70, 100), (62, 82)], 0.05),
            ("panel", [(74, 50), (94, 50), (97, 78), (92, 90), (76, 90), (71, 78)]), ("lamp", [(80, 56, 1), (88, 56, 1), (88, 82, 1), (80, 82, 1)])]),
        ("jaw", (14, 74), "both", [("plate", [(4, 62), (30, 54), (42, 84), (26, 136, 1), (24, 104), (8, 90)], -0.05), ("lamp", [(30, 86, 1), (34, 88, 1), (28, 114, 1)])]),
        ("body", (0, 0), "one", [
            ("hull", [(0, -96), (34, -100), (58, -66), (64, -16), (50, 38), (28, 78), (0, 90)], 0.0),
            ("hgroove", [(48, -76), (34, -44), (44, 10), (26, 66)]), ("hpanel", [(0, -82), (24, -84), (36, -64), (24, -50), (0, -52)]),
            ("hlamp", [(0, -74, 1), (15, -75, 1), (20, -67, 1), (0, -66, 1)])]),
        ("head", (0, 40), "one", [
            ("hull", [(0, 16), (22, 6), (38, 22), (34, 56), (16, 92), (0, 102)], 0.25), ("hgroove", [(12, 26), (8, 52), (10, 84)]),
            ("hpanel", [(0, 62), (6, 60), (6, 80), (0, 88)]),
            ("eye", 17, 38, 5.4), ("eye", -17, 38, 5.4), ("eye", 25, 26, 3.6), ("eye", -25, 26, 3.6)]),
        ("core", (0, -14), "one", [("hull", [(0, -46, 8), (24, -38, 8), (32, -14, 10), (24, 10, 8), (0, 18, 8)], 0.12), ("eye", 0, -14, 15)])]),
}


def new(size, edge):
    d = Drawing(size)
    d.edge = edge
    return d


def draw_boss(name, size, tone, edge, parts, folder="bosses", aura=8):
    """Writes FOLDER/NAME whole, and FOLDER/NAME/PART for each part and for the glow around them.

    A part is (name, joint, "one" or "both" sides, rows as in hull.py). In place of a row may stand a Tone, which
    holds for the rest of the part, a Tone for each side as {-1: left, 1: right}, or a function of the drawing and
    the side that draws freely.
    """
    placed = []
    for part, joint, kind, rows in parts:
        for side in (1, -1) if kind == "both" else (1,):
            full = f"{part}_{'right' if side > 0 else 'left'}" if kind == "both" else part
            placed.append((full, (joint[0] * side, joint[1]), rows, side))
    outline = "".join(outlines([row for row in rows if isinstance(row, tuple)], side) for _, _, rows, side in placed)
    whole = new(size, edge)
    whole.aura(outline, tone.accent, aura, 0.4)
    glow = Drawing(size + 20, scale=0.5, at="0 0")
    glow.aura(outline, tone.accent, aura + 1, 0.45)
    glow.write(f"{folder}/{name}/glow")
    for full, joint, rows, side in placed:
        alone = new(size, edge)
        for d in (whole, alone):
            colours = tone
            for row in rows:
                if isinstance(row, Tone):
                    colours = row
                elif isinstance(row, dict):
                    colours = row[side]
                elif callable(row):
                    row(d, side)
                else:
                    pieces(d, colours, [row], side)
        alone.crop(joint)
        alone.write(f"{folder}/{name}/{full}")
    whole.write(f"{folder}/{name}")


def main():
    for name, (size, tone, edge, groups) in ELITES.items():
        d = new(size, edge)
        sides = lambda kind: (1, -1) if kind == "both" else (1,)
        d.aura("".join(outlines(rows, side) for kind, rows in groups for side in sides(kind)), tone.body, 5, 0.7)
        for kind, rows in groups:
            for side in sides(kind):
                pieces(d, tone, rows, side)
        d.write(f"elites/{name}")

    for name, (size, tone, edge, parts) in BOSSES.items():
        draw_boss(name, size, tone, edge, parts)


if __name__ == "__main__":
    main()
