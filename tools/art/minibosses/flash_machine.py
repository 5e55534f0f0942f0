#!/usr/bin/env python3
"""Flash Machine: a graphite dart with lightning for wings, a gyro around its heart, and claws that hold crystals."""
from bosses import draw_boss
from pen import Drawing, Tone, mirrored, ring, smooth

GRAPHITE = Tone("#D5DCF2", "#4B5375", "#0B0D1C", "#EFFF4A")
BOLT = Tone("#FFFBD0", "#F2B81B", "#4A2604", "#FFFFFF")
COPPER = Tone("#FFD9B0", "#B5602A", "#2B1206", "#EFFF4A")


def windings(x, top, count):
    """The rings of a coil, each narrower towards its tip."""
    return [("plate", [(x - 9 - n * 2, y), (x + 9 + n * 2, y), (x + 9 + n * 2, y + 8), (x - 9 - n * 2, y + 8)], 0.1, 4)
            for n, y in enumerate(range(top, top + count * 12, 12))]


def gyro(d, side):
    d.band(45, 8, COPPER, 1.6)
    for x, y in ring(6, 45):
        d.plate([(x + dx, y + dy) for dx, dy in ring(6, 10)], GRAPHITE, 1.6, 0.1)
        d.core(x, y, 3.4, GRAPHITE.accent)


PARTS = [
    ("coil", (44, -70), "both", [
        ("plate", [(38, -150), (50, -150), (54, -64), (34, -64)], -0.35), COPPER, *windings(44, -142, 5),
        GRAPHITE, ("plate", [(44 + x, y - 158) for x, y in ring(6, 19)], 0.1), ("eye", 44, -158, 7)]),
    ("fin", (40, -48), "both", [
        ("plate", [(36, -72), (92, -104, 1), (86, -84, 1), (150, -128, 1), (108, -58, 1), (104, -72, 1), (48, -30)], -0.15),
        ("lamp", [(60, -64), (92, -80), (112, -92), (94, -72), (62, -56)])]),
    ("wing", (50, -8), "both", [
        BOLT, ("plate", [(60, -40), (134, -62, 1), (124, -30, 1), (172, -36, 1), (158, 0, 1), (204, 76, 1), (122, 6, 1),
                         (132, -10, 1), (64, 20)], 0.05),
        ("groove", [(112, -36), (108, -16), (152, -22), (143, 0), (178, 46)]),
        GRAPHITE, ("plate", [(40, -44), (92, -48), (106, -20), (92, 18), (44, 30)], -0.05),
        ("panel", [(62, -34), (86, -37), (95, -19), (85, 9), (62, 15)]),
        *[("lamp", [(68, y), (86, y - 4), (87, y + 1), (68, y + 5)]) for y in (-25, -12, 1)]]),
    ("cannon", (92, 34), "both", [
        ("barrel", 86, 62, 8, -46), ("barrel", 98, 62, 8, -46),
        ("plate", [(78, 14), (106, 14), (112, 38), (106, 74), (78, 74), (72, 38)], 0.08),
        BOLT, ("plate", [(77, 58), (107, 58), (105, 68), (79, 68)], 0.1), GRAPHITE, ("eye", 92, 34, 6)]),
    ("claw", (32, 62), "both", [
        ("plate", [(20, 48), (46, 44), (62, 92), (48, 136), (20, 170, 1), (34, 128), (36, 98), (18, 78)], 0.05),
        BOLT, ("plate", [(44, 96), (55, 94), (44, 132), (28, 154, 1), (39, 126)], 0.15),
        GRAPHITE, ("eye", 36, 68, 4.4)]),
    ("body", (0, 0), "one", [
        ("hull", [(0, -128, 1), (14, -92), (20, -66), (0, -60)], -0.25),
        ("hlamp", [(0, -112), (5, -92), (4, -80), (0, -80)]),
        ("hull", [(0, -76), (34, -84), (62, -46), (66, 6), (46, 54), (22, 80), (0, 84)], 0.0),
        ("hgroove", [(36, -76), (30, -58), (54, -34), (57, 6), (40, 46)]),
        ("hpanel", [(0, -54), (28, -48), (50, -22), (50, 18), (28, 46), (0, 54)])]),
    ("gyro", (0, 0), "one", [gyro]),
    ("head", (0, 60), "one", [
        ("hull", [(0, 46), (26, 38), (30, 62), (14, 96), (0, 118, 1)], 0.25),
        ("hpanel", [(0, 66), (22, 52), (22, 64), (0, 84)]), ("hlamp", [(0, 71), (19, 57), (19, 62), (0, 79)]),
        BOLT, ("hull", [(0, 90), (9, 86), (0, 112, 1)], 0.2)]),
    ("core", (0, 0), "one", [
        BOLT, ("hull", [(0, -32, 3), (28, -16, 3), (28, 16, 3), (0, 32, 3)], 0.0), GRAPHITE, ("eye", 0, 0, 12.5)]),
]


def crystal():
    """In the colours of what kills."""
    d = Drawing(110)
    outline = smooth(mirrored([(0, -38), (21, -16), (21, 16), (0, 38)]), 1.5)
    d.glow(0, 0, 54, "#FF5A24", 0.9)
    d.path(outline, "#FF3524", stroke="#2A0618", stroke_width=5, stroke_linejoin="round")
    for points, colour in (([(0, -35), (-18, -15), (-8, -8), (0, -18)], "#FFD9A0"), ([(0, -35), (18, -15), (8, -8), (0, -18)], "#FF8A3C"),
                           ([(-18, -15), (-18, 15), (-8, 8), (-8, -8)], "#FF8A3C"), ([(18, 15), (0, 35), (0, 18), (8, 8)], "#B8160E"),
                           (mirrored([(0, -18), (8, -8), (8, 8), (0, 18)]), "#FFFFFF")):
        d.path(smooth(points, 0.5), colour)
    d.write("bosses/flash_machine/crystal")


def lane():
    """The way of a dash, to the right."""
    d = Drawing(2100, 220, scale=0.4)
    fill = d.linear([("#FF3524", 0.55), ("#FF3524", 0.14, 0.22), ("#FF3524", 0.14, 0.78), ("#FF3524", 0.55, 1)])
    d.add(f'<rect x="-1050" y="-104" width="2100" height="208" fill="{fill}"/>')
    d.path("M-1050 -104H1050M-1050 104H1050", stroke="#FF8A5C", stroke_width=5)
    for x in range(-1000, 1000, 150):
        d.path([(x, -52), (x + 30, -52), (x + 76, 0), (x + 30, 52), (x, 52), (x + 46, 0)], "#FF6A3C", opacity=0.55)
    d.write("bosses/flash_machine/lane")


if __name__ == "__main__":
    draw_boss("flash_machine", 420, GRAPHITE, 2.4, PARTS)
    crystal()
    lane()
