#!/usr/bin/env python3
"""The player's eight ships, 96 units: whole, and in parts for skeletons (ships/NAME/hull, left,
right, engine, gun, and the glow behind them)."""
from hull import outlines, pieces
from pen import Drawing, Tone

SIZE = 96
LIGHT, DEEP = "#F2F7FF", "#1B2A5A"

# tone: light edge, body, shade, accent. Parts are drawn from the back: engine, gun, wings, hull.
SHIPS = {
    "azure": dict(  # swept wings, balanced
        tone=Tone(LIGHT, "#7FA6FF", DEEP, "#6FF3FF"),
        wing=[("plate", [(7, -7), (20, -1), (43, 19), (44, 28), (38, 30), (25, 23), (8, 22)], -0.12),
              ("panel", [(13, 3), (20, 5), (34, 18), (27, 18), (13, 15)]),
              ("lamp", [(23, 3.2), (40, 18), (41, 21), (23, 6.4)]),
              ("plate", [(36, 10, 1), (39, 6, 1), (41.5, 12, 1), (41.5, 27, 1), (36, 27, 1)], 0.15)],
        engine=[("nozzle", 0, 33, 11), ("nozzle", 9, 26, 8), ("nozzle", -9, 26, 8)],
        gun=[("barrel", 0, -30, 3.4, 12)],
        hull=[("hull", [(0, -41, 3), (6, -26), (8, -10), (12, 0), (12, 20), (7, 31), (0, 35)], 0.3),
              ("hpanel", [(0, 11), (5, 13), (4, 27), (0, 29)]),
              ("hgroove", [(7.5, -8), (4.5, 6), (7.5, 24)]),
              ("glass", 0, -10, 8.5, 22), ("core", 0, 17, 3.2)]),
    "comet": dict(  # forward wings, a racer
        tone=Tone("#F0FFFB", "#62C8C8", "#123A4C", "#FFE46B"),
        wing=[("plate", [(6, 8), (22, 0), (37, -21), (42, -24), (41, -8), (30, 15), (7, 26)], -0.1),
              ("panel", [(12, 11), (25, 4), (34, -9), (28, 11), (12, 20)]),
              ("lamp", [(24, 1), (37.5, -19), (38.5, -16), (26, 3.5)])],
        engine=[("nozzle", 6, 31, 9), ("nozzle", -6, 31, 9)],
        gun=[("barrel", 0, -33, 3, 11)],
        hull=[("hull", [(0, -43, 3), (5, -24), (9, 4), (12, 26), (8, 34), (0, 31)], 0.3),
              ("plate", [(8, 12), (15, 17), (16, 36), (11, 36)], 0.1), ("plate", [(-8, 12), (-15, 17), (-16, 36), (-11, 36)], 0.1),
              ("hgroove", [(5, -20), (3.5, 0), (6.5, 30)]), ("glass", 0, -11, 7.5, 24), ("core", 0, 18, 3)]),
    "falcon": dict(  # broad wings like a bird
        tone=Tone("#FFF6EA", "#9FB0CC", "#27304F", "#FF9A4A"),
        wing=[("plate", [(6, -14), (22, -16), (38, -4), (45, 20), (33, 11), (31, 20), (22, 12), (18, 24), (7, 20)], -0.08),
              ("panel", [(12, -7), (22, -8), (32, 0), (35, 7), (24, 4), (13, 9)]),
              ("lamp", [(20, -13), (36, -2.5), (40, 7), (34.5, 0.5), (20, -9.8)])],
        engine=[("nozzle", 0, 31, 12)],
        gun=[("barrel", 8, -16, 3, 11), ("barrel", -8, -16, 3, 11)],
        hull=[("hull", [(0, -38, 5), (8, -30), (9, -12), (11, 8), (8, 26), (14, 38), (0, 32)], 0.3),
              ("hgroove", [(8, -12), (5, 2), (6, 22)]), ("hpanel", [(0, 20), (4, 22), (3, 29), (0, 29)]),
              ("glass", 0, -17, 9.5, 21), ("core", 0, 9, 3.4)]),
    "lancer": dict(  # a long needle between two spears
        tone=Tone("#F6F0FF", "#8D8BFF", "#24205E", "#FF7BD5"),
        wing=[("plate", [(5, 2), (26, 6), (27, 17), (6, 25)], -0.2), ("panel", [(10, 7), (24, 9), (24, 14), (10, 19)]),
              ("plate", [(27, -34, 1), (31, -14), (33, 12), (30, 33), (24, 33), (22, 12), (24, -14)], 0.15),
              ("lamp", [(26, -14), (28.4, -14), (29, 10), (25.4, 10)])],
        engine=[("nozzle", 0, 34, 9), ("nozzle", 27, 31, 6.5), ("nozzle", -27, 31, 6.5)],
        gun=[("barrel", 0, -34, 2.6, 11)],
        hull=[("hull", [(0, -44, 2), (4, -24), (7, 0), (11, 16), (8, 36), (0, 36)], 0.3),
              ("hgroove", [(5, -10), (3.5, 8), (6, 32)]), ("glass", 0, -7, 7, 24), ("core", 0, 21, 3)]),
    "aurora": dict(  # a crescent
        tone=Tone("#F0FFF2", "#6FD6A2", "#12403F", "#C8FF6B"),
        wing=[("plate", [(4, -16), (22, -17), (38, -4), (43, 18), (38, 34, 1), (34, 16), (24, 6), (6, 10)], -0.05),
              ("panel", [(12, -9), (22, -10), (33, -1), (37, 12), (27, 2), (12, 1)]),
              ("lamp", [(37, 14), (39.6, 18), (38, 28), (36.2, 17)])],
        engine=[("nozzle", 0, 22, 12), ("nozzle", 14, 8, 7), ("nozzle", -14, 8, 7)],
        gun=[("barrel", 18, -14, 3, 10), ("barrel", -18, -14, 3, 10)],
        hull=[("hull", [(0, -36, 6), (9, -26), (11, -6), (8, 14), (10, 27), (0, 23)], 0.3),
              ("hgroove", [(9, -8), (5, 2), (5.5, 18)]), ("glass", 0, -14, 10, 20), ("core", 0, 8, 3.4)]),
    "nova": dict(  # a star of four blades
        tone=Tone("#FFFFFF", "#A8B4F0", "#262A66", "#FFCB47"),
        wing=[("plate", [(6, -12), (30, -29, 1), (25, -10), (11, 4)], 0.05), ("panel", [(11, -9), (25, -21), (21, -9), (12, 0)]),
              ("plate", [(7, 3), (26, 10), (38, 33, 1), (22, 27), (7, 20)], -0.12), ("panel", [(12, 9), (23, 14), (31, 26), (22, 22), (12, 17)]),
              ("lamp", [(27, -25.5), (29, -27), (25.4, -12), (23, -10)])],
        engine=[("nozzle", 0, 30, 12)],
        gun=[("barrel", 0, -32, 3.4, 11)],
        hull=[("hull", [(0, -42, 3), (7, -24), (11, -2), (10, 18), (6, 33), (0, 30)], 0.3),
              ("hgroove", [(6, -18), (5, 2), (7, 24)]), ("core", 0, 4, 4.6), ("glass", 0, -17, 7.5, 17)]),
    "titan": dict(  # a heavy block with four guns
        tone=Tone("#FFF1F0", "#8C9CC4", "#262C4C", "#FF6B6B"),
        wing=[("plate", [(9, -10), (32, -14), (40, -5), (40, 20), (33, 29), (10, 26)], -0.12),
              ("panel", [(16, -3), (29, -6), (34, 0), (34, 15), (29, 20), (16, 18)]),
              ("lamp", [(19, 1, .5), (30, -1, .5), (30, 2, .5), (19, 4, .5)]), ("lamp", [(19, 8, .5), (30, 7, .5), (30, 10, .5), (19, 11, .5)]),
              ("barrel", 35, -8, 4.4, 14), ("barrel", 23, -9, 3.4, 9)],
        engine=[("nozzle", 0, 31, 12), ("nozzle", 22, 25, 10), ("nozzle", -22, 25, 10)],
        gun=[("barrel", 0, -29, 5, 10)],
        hull=[("hull", [(0, -34, 4), (9, -30), (14, -14), (14, 18), (10, 33), (0, 35)], 0.3),
              ("hgroove", [(12, -12), (7, 2), (9, 26)]), ("glass", 0, -14, 11, 19), ("core", 0, 13, 4)]),
    "phantom": dict(  # a flying wing with teeth
        tone=Tone("#F2ECFF", "#6C5BB8", "#150F36", "#6FFFE0"),
        wing=[("plate", [(0, -22), (14, -12), (45, 22, 1), (33, 19), (29, 29, 1), (20, 20), (13, 31, 1), (0, 22)], -0.1),
              ("panel", [(10, -7), (36, 19), (23, 14), (10, 13)]),
              ("lamp", [(15, -9.5), (40, 17.5), (37.4, 17.4), (14, -7)])],
        engine=[("nozzle", 6, 24, 8), ("nozzle", -6, 24, 8)],
        gun=[("barrel", 10, -14, 2.8, 9), ("barrel", -10, -14, 2.8, 9)],
        hull=[("hull", [(0, -39, 2), (6, -20), (9, 4), (7, 25), (0, 30)], 0.25),
              ("hgroove", [(5, -10), (4, 6), (4.5, 22)]), ("glass", 0, -11, 7.5, 20), ("core", 0, 14, 3)]),
}
JOINTS = {"hull": (0, 0), "left": (-8, 6), "right": (8, 6), "engine": (0, 30), "gun": (0, -28)}


def parts_of(ship):
    """Name, rows and side, from the back."""
    return [("engine", ship["engine"], 1), ("gun", ship["gun"], 1), ("left", ship["wing"], -1),
            ("right", ship["wing"], 1), ("hull", ship["hull"], 1)]


def main():
    for name, ship in SHIPS.items():
        tone = ship["tone"]
        whole = Drawing(SIZE)
        whole.edge = 1.3
        outline = "".join(outlines(rows, side) for _, rows, side in parts_of(ship))
        whole.aura(outline, tone.accent, 2.6, 0.5)
        glow = Drawing(SIZE + 8, scale=0.75, at="0 0")
        glow.aura(outline, tone.accent, 3.2, 0.6)
        glow.write(f"ships/{name}/glow")
        for part, rows, side in parts_of(ship):
            pieces(whole, tone, rows, side)
            alone = Drawing(SIZE, scale=3)  # the hangar shows them large
            alone.edge = 1.3
            pieces(alone, tone, rows, side)
            alone.crop(JOINTS[part])
            alone.write(f"ships/{name}/{part}")
        whole.write(f"ships/{name}")


if __name__ == "__main__":
    main()
