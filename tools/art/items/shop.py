#!/usr/bin/env python3
"""The shops: the parts of the chapter's two crates, whose lights take the colour of what is inside, heaps of each purse's
gems and gold, and the cards behind the offers."""
from icons import SHARD
from item_pen import *
from pen import mirrored, ring

SKINS = {"1-common": "#D5DCEE", "2-uncommon": "#5CF03C", "3-epic": "#3E9BFF", "3-mythic": "#D65CFF", "4-unique": "#FF8A2A",
         "5-legendary": "#FF3A44", "6-immortal": "#2AF0F0"}
HORN_UP = sharp([(24, -18), (30, -32), (43, -41), (39, -22), (36, -10)])


def rare_crate(light):
    blue, steel = lit(BLUE, light), lit(STEEL, light)
    body = [("tone", DARK), ("both", ("plate", box(27, 33, 16, 8))), ("tone", blue), ("plate", box(0, 12, 74, 40, 4), -0.1), ("both", ("panel", box(18, 16, 14, 18))),
            *[("both", ("lamp", box(18, y, 9, 2, 0.6))) for y in (11, 16, 21)], ("tone", steel), ("both", ("plate", box(34, 12, 11, 43, 3))), ("both", ("disc", 34, 26, 2, -0.4)), ("lamp", box(0, -6, 56, 2.4, 1))]
    lid = [("tone", steel), ("pipe", "M-12 -27V-34H12V-27", 4.5), ("tone", blue), ("hull", [(0, -28), (31, -28), (38, -18), (38, -8), (0, -8)], 0.15), ("hgroove", [(24, -20), (0, -20)]),
           ("tone", steel), ("both", ("plate", [(26, -30), (33, -30), (41, -19), (41, -7), (28, -7)], 0.1)), ("plate", moved(ring(6, 12), 0, -6), 0.1), ("disc", 0, -6, 7.5, -0.8), ("orb", 0, -6, 5.5)]
    return body, lid


def myth_crate(light):
    violet, gold = lit(VIOLET, light), lit(GOLD, light)
    body = [("tone", gold), ("both", ("plate", sharp([(20, 28), (33, 26), (39, 38), (24, 38)]))), ("tone", violet), ("hull", [(0, -8), (38, -8), (32, 32), (0, 35)], -0.15), ("hpanel", [(0, 2), (26, 2), (23, 25), (0, 28)]),
            ("both", ("beam", [(21, 7), (15, 17), (0, 24)], 2)), ("tone", gold), ("both", ("plate", sharp([(30, -8), (43, -10), (36, 30), (27, 32)]))), ("both", ("gem", moved(ring(4, 4), 34, 8))), ("lamp", box(0, -6, 58, 2.4, 1))]
    lid = [("tone", gold), ("both", ("plate", HORN_UP, 0.1)), ("plate", moved(CROWN, 0, -34, 0.8), 0.2), ("tone", violet), ("hull", [(0, -31, 10), (28, -27, 10), (38, -9), (0, -9)], 0.15), ("hgroove", [(17, -27), (21, -12)]),
           ("tone", gold), ("plate", box(0, -10, 84, 6, 2)), ("plate", sharp(mirrored([(0, -24), (15, -8), (0, 13)])), 0.1), ("gem", mirrored([(0, -17), (9, -7.5), (0, 5)]))]
    return body, lid


def crate(name, shape, light):
    """A whole picture for the shop's tile, and for each skin the parts of the skeleton, 500 units wide."""
    def write(path, rows, zoom, scale=None):
        d = Drawing(100, scale=scale)
        d.edge = 0.7
        draw(d, STEEL, rows)
        d.write(path, zoom)

    body, lid = shape(light)
    write(f"chapter_shop/crate_{name}", body + lid, 2.4)
    for skin, color in {"default": light, **SKINS}.items():
        for part, rows in zip(("body", "lid"), shape(color)):
            write(f"crates/{name}/{skin}/{part}", rows, 5, 0.7)
        d = Drawing(100, 160, scale=0.3)
        d.path("M-27 50L-46 -78H46L27 50Z", d.linear([(color, 0), (color, 0.45, 0.6), ("#FFFFFF", 0.95, 1)]), filter=d.blur(2))
        d.glow(0, 50, 48, color, 1, 0.55)
        d.write(f"crates/{name}/{skin}/light", 5)


def crystal(x, y, size, turn=0):
    return ("at", x, y, turn, size / 20, [("tone", lit(BLUE, "#3FCBFF")), ("gem", moved(SHARD, 0, 0, 0.7))])


def token(x, y, size, _turn=0):
    return ("at", x, y, 0, size / 20, [("tone", lit(BLUE, "#3FCBFF")), ("plate", sharp(ring(6, 18)), -0.1), ("tone", GOLD), ("disc", 0, 0, 12, 0.2), ("disc", 0, 0, 5.5, 0.7)])


def jewel(x, y, size, turn=0):
    return ("at", x, y, turn, size / 20, [("tone", lit(VIOLET, "#B57BFF")), ("gem", [(-11, -14), (11, -14), (20, -3), (0, 19), (-20, -3)])])


def coin(x, y, size, _turn=0):
    return ("at", x, y, 0, size / 20, [("tone", GOLD), ("disc", 0, 0, 17, 0.1), ("disc", 0, 0, 12, -0.2), ("plate", sharp(ring(5, 9, 0, 4)), 0.5)])


def heap(piece, rows, size, floor):
    """A pyramid; the top is drawn first."""
    return [piece((i - row / 2) * size * 1.35, floor - (rows - 1 - row) * size * 0.85, size, (i * 37 + row * 23) % 50 - 25)
            for row in range(rows) for i in range(row + 1)]


def sack(piece, tone):
    return [*heap(piece, 2, 14, -18), ("tone", tone), ("plate", "M-24 -18H24L18 -6Q40 10 33 30Q30 40 0 40Q-30 40 -33 30Q-40 10 -18 -6Z"), ("tone", GOLD), ("plate", box(0, -6, 42, 6, 3)), piece(0, 18, 13)]


def coffer(piece, tone, width, rows):
    return [("tone", tone), ("plate", box(0, -12, width - 6, 40, 12), -0.6), *heap(piece, rows, 12, 2), ("plate", box(0, 22, width, 34, 4)), ("tone", GOLD), ("plate", box(0, 7, width + 4, 7)),
            ("both", ("plate", box(width / 2 - 5, 23, 9, 35))), piece(0, 22, 10)]


def heaps(gem, gold):
    return {
        "gems1": heap(gem, 1, 28, 2), "gems2": heap(gem, 2, 23, 14), "gems3": heap(gem, 3, 18, 20), "gems4": sack(gem, BLUE), "gems5": coffer(gem, BLUE, 72, 3),
        "gems6": [*coffer(gem, RED, 84, 5), gem(-38, 33, 12, -20), gem(38, 33, 12, 20)],
        "gold1": heap(gold, 3, 17, 18), "gold2": sack(gold, COPPER), "gold3": coffer(gold, VIOLET, 82, 5),
    }


PURSES = {"chapter_shop": (heaps(crystal, token), "#3FCBFF"), "fleet_shop": (heaps(jewel, coin), "#C58BFF")}
CARDS = {"blue": "#2F6BE0", "violet": "#8A3CE8", "amber": "#D8801E"}


def main():
    crate("rare", rare_crate, "#6FF3FF")
    crate("myth", myth_crate, "#FF7AE6")
    for shop, (goods, gem_light) in PURSES.items():
        for name, rows in goods.items():
            d = Drawing(104)
            rimmed(d, lit(GOLD, "#FFD24A" if "gold" in name else gem_light), rows)
            d.write(f"{shop}/{name}", 1.6)
    for name, color in CARDS.items():
        d = Drawing(120, 240, slice=24)
        shape = smooth(box(0, 0, 116, 236, 20))
        d.path(shape, d.linear([mix(color, INK, 0.2), (mix(color, INK, 0.66), 1, 0.55), mix(color, INK, 0.82)]))
        d.path(shape, stroke=d.linear([mix(color, "#FFFFFF", 0.6), mix(color, INK, 0.2)]), stroke_width=3.0)
        d.write(f"chapter_shop/card_{name}")


if __name__ == "__main__":
    main()
