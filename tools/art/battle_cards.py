"""The cards of a PvP battle: a framed scene for each, the symbols of their kinds, and the light of a lane."""
import math
import random

from hull import outlines, pieces, twice
from pen import GOLDEN, PLAYER, Drawing, Tone, mirrored, mix, ring, smooth
from ships import SHIPS, parts_of

INK = "#070818"
STEEL = Tone("#E4EAFB", "#7482B4", "#151A38", "#FF5A7A")
ROCK = Tone("#F0C9A0", "#8A5A48", "#24100F", "#FFB347")
HOSTILE = Tone("#FFB3B3", "#C22A45", "#330814", "#FFE14D")
OUTLINE = mirrored([(62, -108, 3), (78, -92, 3), (78, 92, 3), (62, 108, 3)])
WINDOW = mirrored([(58, -100), (70, -88), (70, 48), (58, 58)])
BANNER = mirrored([(60, 62), (72, 52), (72, 89), (59, 102)])
DRONE = [*twice(("plate", [(8, -8), (27, -20), (35, -2), (29, 20), (21, 6), (8, 10)], -0.15),
                ("lamp", [(25, -12), (30, -2), (27, 9), (24, -1)])),
         ("hull", [(0, -25), (9, -15), (14, 2), (8, 17), (0, 21)], 0.15), ("eye", 0, -1, 4.6)]


class Placed:
    """What is drawn inside is moved, turned and scaled."""

    def __init__(self, d, x, y, scale=1.0, turn=0):
        self.d, self.tag = d, f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">'

    def __enter__(self):
        self.d.add(self.tag)

    def __exit__(self, *_):
        self.d.add("</g>")


# What the scenes are made of.

def flame(d, x, y, width, length, color):
    """It points downwards from x, y."""
    for share, shade, blur in ((1.5, color, 2.5), (0.95, mix(color, "#FFFFFF", 0.35), 0.6), (0.5, "#FFFFFF", 0.4)):
        w, tip = width * share / 2, y + length * min(1, share + 0.15)
        d.path(f"M{x - w} {y}Q{x} {y - w} {x + w} {y}Q{x + w} {(y + tip) / 2} {x} {tip}Q{x - w} {(y + tip) / 2} {x - w} {y}",
               d.linear([shade, (shade, 0.75, 0.45), (color, 0, 1)]), filter=d.blur(blur))


def ray(d, path, color, width):
    for share, shade, blur in ((2.6, color, width), (1, mix(color, "#FFFFFF", 0.3), 0), (0.4, "#FFFFFF", 0)):
        d.path(path, stroke=shade, stroke_width=width * share, stroke_linecap="round", stroke_linejoin="round",
               filter=d.blur(blur) if blur else None)


def circle_path(r):
    return f"M{-r} 0a{r} {r} 0 1 0 {2 * r} 0a{r} {r} 0 1 0 {-2 * r} 0"


def glint(d, x, y, r, color):
    d.glow(x, y, r * 1.4, color)
    d.path(smooth([(x + px, y + py) for px, py in ring(4, r, inner=r * 0.16)], 0.3), "#FFFFFF")


def ship(d):
    first = next(iter(SHIPS.values()))
    flame(d, 0, 36, 14, 50, PLAYER.accent)
    for _, rows, side in parts_of(first):
        pieces(d, first["tone"], rows, side)


def drone(d, tone):
    flame(d, 0, 18, 11, 44, tone.accent)
    d.aura(outlines(DRONE), tone.body, 4, 0.8)
    pieces(d, tone, DRONE)


def cross(size):
    arm = size * 0.36
    return mirrored([(arm, -size), (arm, -arm), (size, -arm), (size, arm), (arm, arm), (arm, size)])


# The scenes. The window's middle is at 0, -21.

def repair(d, color):
    with Placed(d, 0, -8):
        for r, width in ((56, 1.0), (46, 0.6)):
            ray(d, circle_path(r), color, width)
    with Placed(d, 0, 12, 0.86):
        ship(d)
    for x, y, scale in ((0, -56, 1), (-47, -34, 0.36), (48, -48, 0.44), (52, 16, 0.27), (-54, 22, 0.22)):
        with Placed(d, x, y, scale):
            d.glow(0, 0, 54, color)
            d.plate(cross(26), Tone("#FFFFFF", color, "#0B5A34", color), 1.6, 0.15, 3)


def meteors(d, color):
    dice = random.Random(4)
    for x, y, scale in ((-42, -50, 0.34), (48, 26, 0.42), (-12, 6, 1.05)):
        with Placed(d, x, y, scale, 215):
            flame(d, 0, 0, 46, 150, "#FF6A2C")
            d.glow(0, -14, 52, "#FFD27A")
            rock = [(px * dice.uniform(0.86, 1.1), py * dice.uniform(0.86, 1.1)) for px, py in ring(9, 29)]
            d.plate(rock, ROCK, 1.3, -0.25, 4)
            for cx, cy, r in ((-11, 8, 6.5), (12, 11, 4.5), (8, -11, 5)):
                d.circle(cx, cy, r, d.linear([ROCK.deep, ROCK.body]), stroke=ROCK.light, stroke_opacity=0.4)
            ray(d, "M-22 -12l11 3l7 -5l4 12l11 4l9 -5M0 -2l-1 12l4 11", color, 1.1)


def rockets(d, color):
    rows = [*twice(("plate", [(7, 8), (21, 24), (21, 36), (7, 28)], -0.3)),
            ("hull", [(0, -42, 8), (9, -24, 9), (10, 22), (7, 31), (0, 31)], 0.2), ("hgroove", [(0, 12), (9, 12)]),
            ("eye", 0, -5, 2.8)]
    for x, y, scale in ((-40, -46, 0.58), (48, -2, 0.62), (6, -34, 1.15)):
        with Placed(d, x, y, scale, 28):
            flame(d, 0, 31, 17, 90, "#FF8A3C")
            pieces(d, STEEL, rows)
            d.plate(mirrored([(0, -43, 6), (7.5, -28, 6), (9.3, -18), (0, -18)]), HOSTILE, 1, 0.1)
    with Placed(d, -4, -21):
        d.path(circle_path(60), stroke=color, stroke_width=1.6, stroke_dasharray="62 32", opacity=0.6)


def lasers(d, color):
    gun = [("barrel", 0, 6, 9, -20), ("hull", [(0, -16), (13, -13), (18, 0), (11, 13), (0, 13)], 0), ("eye", 0, -1, 4)]
    for x, y, turn, scale in ((-44, -56, -36, 0.95), (44, -56, 36, 0.95), (0, -72, 0, 0.8)):
        with Placed(d, x, y, scale, turn):
            ray(d, "M0 24l0.1 190h9", color, 5.5)
            pieces(d, Tone(STEEL.light, STEEL.body, STEEL.deep, color), gun)
            glint(d, 0, 27, 13, color)
    d.glow(0, 5, 52, color)
    with Placed(d, 0, 5):
        ray(d, circle_path(22), color, 0.8)
    glint(d, 0, 5, 36, "#FFFFFF")


def mines(d, color):
    dice = random.Random(7)
    with Placed(d, 0, -19):
        for r, width in ((66, 0.7), (53, 1.4)):
            ray(d, circle_path(r), color, width)
        for turn in range(30, 390, 60):
            with Placed(d, 0, 0, 1, turn):
                ray(d, "M0 -24" + "".join(f"L{dice.uniform(-8, 8):.1f} {-y}" for y in range(33, 90, 9)), color, 1.5)
            with Placed(d, 0, 0, 1, turn + 30):
                d.plate(mirrored([(0, -46), (5, -40), (8, -22)]), STEEL, 1, -0.1)
                d.core(0, -40, 2.2, color)
        d.plate(ring(12, 30), STEEL, 1.3, -0.3, 4)
        d.circle(0, 0, 20, INK, stroke=STEEL.light)
        d.glow(0, 0, 34, color)
        d.lamp([(4, -16), (-10, 3), (-1, 3), (-4, 16), (10, -4), (1, -4)], color, 2, 0.5)


def jammer(d, color):
    with Placed(d, 0, -20):
        for r in (62, 74):
            d.path(circle_path(r), stroke=color, stroke_width=2.5, stroke_dasharray="26 9 5 9", opacity=0.55)
        with Placed(d, 0, 2, 1.25, -16):
            pieces(d, Tone("#C9CFE8", "#5F6892", "#14162C", "#8E7CC8"), DRONE)
        ray(d, circle_path(50) + "M-35 -35L35 35", color, 4.5)
    for x, y, width in ((-70, -62, 34), (34, -38, 40), (-66, 16, 28), (26, 30, 44), (-30, 42, 22)):
        d.path(f"M{x} {y}h{width}v2.5h{-width}z", mix(color, "#FFFFFF", 0.5), opacity=0.75)
    glint(d, -35, -55, 11, color)


def drone_strike(d, color):
    for x, y, scale, turn in ((38, -56, 0.72, 200), (-14, -26, 1.35, 168)):
        with Placed(d, x, y, scale, turn):
            for side in (-27, 27):
                ray(d, f"M{side} -27l0.1 -13M{side} -48v-9h0.1", "#FF8A3C", 2.2)
            drone(d, HOSTILE)
    with Placed(d, 4, 34):
        ray(d, circle_path(14) + "M-22 0h13M22 0h-13M0 -22v13M0 22v-13", color, 1.4)
        d.core(0, 0, 2.5, color)


def wingman(d, color):
    with Placed(d, -30, -50, 0.66, 14):
        ship(d)
    with Placed(d, 18, 4):
        d.glow(0, 0, 62, color, 0.7)
        ray(d, smooth(ring(6, 47, 14), 5), color, 1.2)
        with Placed(d, 0, 0, 1.15, 14):
            drone(d, PLAYER)
    glint(d, 50, -62, 11, color)
    glint(d, -48, 30, 7, color)


CARDS = {"repair": (repair, "#6CFF9A"), "meteors": (meteors, "#FFB347"), "rockets": (rockets, "#FF7A5C"),
         "lasers": (lasers, "#FF6FD8"), "mines": (mines, "#6FA8FF"), "jammer": (jammer, "#B98CFF"),
         "drone_strike": (drone_strike, "#FF5A7A"), "wingman": (wingman, "#6FF3FF")}


def card(name, scene, color):
    d = Drawing(160, 220, scale=2)
    d.edge = 1.2
    tone = Tone(mix(color, "#FFFFFF", 0.7), mix(color, "#303860", 0.35), mix(color, INK, 0.82), color)
    d.plate(OUTLINE, tone, 1.8)
    window = smooth(WINDOW)
    clip = d.define(f'<clipPath id="ID"><path d="{window}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.path(window, d.radial([mix(color, "#140F33", 0.55), (mix(color, "#140F33", 0.86), 1, 0.6), INK], r=0.72))
    for turn in range(0, 360, 24):
        x, y = ((120 * f(math.radians(turn)), 120 * f(math.radians(turn + 9))) for f in (math.sin, math.cos))
        d.path(f"M0 -21l{x[0]:.1f} {y[0]:.1f}L{x[1]:.1f} {y[1] - 21:.1f}z", color, opacity=0.06)
    dice = random.Random(name)
    for _ in range(36):
        d.circle(dice.uniform(-70, 70), dice.uniform(-100, 58), dice.uniform(0.3, 0.9), "#FFFFFF", opacity=0.6)
    scene(d, color)
    d.path("M-70 -100H20L-70 -6z", d.linear([("#FFFFFF", 0.16), ("#FFFFFF", 0)], x2=1))
    d.add("</g>")
    d.path(window, stroke=INK, stroke_width=3)
    d.path(window, stroke=tone.light, stroke_width=0.9)
    d.path(BANNER, d.linear([INK, mix(color, INK, 0.85)]), stroke=tone.light, stroke_width=0.7)
    for side in (-1, 1):
        d.lamp([(side * 73, -44), (side * 76, -40), (side * 76, 0), (side * 73, 4)], color)
    d.write(f"cards/{name}")


def symbol(name, color, shapes):
    d = Drawing(48, scale=2)
    d.plate(ring(6, 22), GOLDEN, 1, -0.1)
    d.path(ring(6, 17.5), d.linear([INK, mix(color, INK, 0.7)]))
    for shape in shapes:
        d.lamp(shape, color, 1.5, 0.6)
    d.write(f"cards/symbol_{name}")


def chevron(y, way):
    return mirrored([(0, y - 5 * way), (10, y + 2 * way), (10, y + 7 * way), (0, y)])


def lane():
    """A band that fades towards both ends. Particles tint and stretch it."""
    d = Drawing(100, 900, scale=0.5)
    fade = d.define('<mask id="ID"><rect x="-50" y="-450" width="100" height="900" '
                    f'fill="{d.linear(["#000000", ("#FFFFFF", 1, 0.5), "#000000"])}"/></mask>')
    d.add(f'<g mask="{fade}">')
    across = [("#FFFFFF", alpha, at) for at, alpha in ((0, 0), (0.06, 0.55), (0.1, 0.14), (0.5, 0.3), (0.9, 0.14), (0.94, 0.55), (1, 0))]
    d.path("M-48 -450h96v900h-96z", d.linear(across, x2=1, y2=0))
    d.add("</g>")
    d.write("cards/lane")


def main():
    for name, (scene, color) in CARDS.items():
        card(name, scene, color)
    symbol("buff", "#6CFF9A", [chevron(-6, 1), chevron(4, 1)])
    symbol("debuff", "#C9A4FF", [chevron(-4, -1), chevron(6, -1)])
    symbol("attack", "#FF8A6C", [mirrored([(0, -14), (3.5, -9), (3.5, 3), (9, 3), (9, 6.5), (2, 6.5), (2, 13)])])
    halo = Drawing(230, 290, scale=0.5)
    halo.aura(smooth(OUTLINE), "#FFFFFF", 11, 1)
    halo.write("cards/halo")
    lane()


if __name__ == "__main__":
    main()
