"""What the icons of equipment share: materials, and rows that add to those of hull.py.

    ("tone", tone)                  the material of the rows that follow
    ("both", row)                   a row and its mirror image
    ("around", count, turn, rows)   rows repeated about the middle
    ("at", x, y, turn, scale, rows) rows moved, turned and scaled
    ("disc", x, y, radius, light)   a round plate
    ("hoop", radius, width)         a ring about the middle
    ("orb", x, y, radius)           a ball of energy in the accent colour
    ("gem", outline)                a cut stone in the accent colour
    ("beam", path, width)           a line of light
    ("pipe", path, width)           a thick line of hull
"""
from hull import pieces
from pen import Drawing, Tone, mix, smooth

SIZE = 96
INK = "#0B0E2C"

STEEL = Tone("#F4F8FF", "#8E9FC8", "#252E55", "#6FF3FF")
IRON = Tone("#E2E0DC", "#85838A", "#2B2930", "#FFB45A")
DARK = Tone("#A9A6D8", "#443F72", "#120F28", "#C58BFF")
GOLD = Tone("#FFF8D0", "#FFC22E", "#874600", "#FFFFFF")
COPPER = Tone("#FFE2C0", "#DD8540", "#5A2408", "#6FF3FF")
RED = Tone("#FFD8CC", "#F0453F", "#5E0A22", "#FFD24A")
BLUE = Tone("#E0F2FF", "#3E8BF5", "#10246E", "#8FF6FF")
TEAL = Tone("#E4FFFA", "#25C4BE", "#08425A", "#BFFFF6")
GREEN = Tone("#EAFFDC", "#4CC653", "#0D4A2A", "#D6FF6B")
OLIVE = Tone("#EEF2C8", "#87963F", "#28300F", "#FF9A4A")
VIOLET = Tone("#F2E0FF", "#9350F0", "#2C0F66", "#FF8BE8")
BLOOD = Tone("#FF9EB0", "#8E1638", "#22040F", "#FF5A3C")
PEARL = Tone("#FFFFFF", "#DCE6F8", "#66749E", "#7FD8FF")
ICE = Tone("#FFFFFF", "#8FDDFF", "#1E58A8", "#D8FBFF")
FIRE = Tone("#FFF3B0", "#FF8A1F", "#B3200E", "#FFE14D")


def lit(tone, accent):
    """A material with another light in it."""
    return Tone(tone.light, tone.body, tone.deep, accent)


def box(x, y, width, height, radius=2):
    a, b = width / 2, height / 2
    return [(x - a, y - b, radius), (x + a, y - b, radius), (x + a, y + b, radius), (x - a, y + b, radius)]


def sharp(points):
    return [(x, y, 0.6) for x, y in points]


def moved(points, x, y, scale=1.0):
    return [(x + p[0] * scale, y + p[1] * scale, *p[2:]) for p in points]


def circle(x, y, r):
    return f"M{x - r} {y}A{r} {r} 0 0 1 {x + r} {y}A{r} {r} 0 0 1 {x - r} {y}Z"


def orb(d, tone, x, y, r):
    color = tone.accent
    d.circle(x, y, r, d.radial(["#FFFFFF", (mix(color, "#FFFFFF", 0.55), 1, 0.25), (color, 1, 0.6), mix(color, INK, 0.6)], 0.44, 0.4, 0.66),
             stroke=mix(color, "#FFFFFF", 0.6), stroke_width=1.2)
    d.path(f"M{x - r * .68} {y - r * .2}Q{x - r * .55} {y - r * .7} {x - r * .05} {y - r * .76}", stroke="#FFFFFF",
           stroke_width=r * 0.11, stroke_linecap="round", opacity=0.85)


def gem(d, tone, points):
    color = tone.accent
    cx, cy = (sum(p[i] for p in points) / len(points) for i in (0, 1))
    for a, b in zip(points, points[1:] + points[:1]):
        dx, dy = (a[0] + b[0]) / 2 - cx, (a[1] + b[1]) / 2 - cy
        light = -(dx * 0.5 + dy * 0.85) / (abs(dx) + abs(dy) + 0.01)
        d.path(sharp([a[:2], b[:2], (cx, cy)]), mix(color, "#FFFFFF", light * 0.8) if light > 0 else mix(color, INK, -light * 0.6))
    d.path(sharp([(cx + (p[0] - cx) * 0.5, cy + (p[1] - cy) * 0.5) for p in points]), d.linear([mix(color, "#FFFFFF", 0.75), color]))
    d.path(sharp([p[:2] for p in points]), stroke=mix(color, "#FFFFFF", 0.75), stroke_width=1.1, stroke_linejoin="round")


def stroke(d, path, layers):
    path = path if isinstance(path, str) else smooth(path, 1, closed=False)
    for width, color in layers:
        d.path(path, stroke=color, stroke_width=float(width), stroke_linecap="round", stroke_linejoin="round")


def draw(d, tone, rows):
    def group(transform, inner):
        d.add(f'<g transform="{transform}">')
        draw(d, tone, inner)
        d.add("</g>")

    for row in rows:
        kind, *rest = row
        if kind == "tone":
            tone = rest[0]
        elif kind == "both":
            draw(d, tone, rest)
            group("scale(-1 1)", rest)
        elif kind == "around":
            for i in range(rest[0]):
                group(f"rotate({rest[1] + 360 * i / rest[0]:.1f})", rest[2])
        elif kind == "at":
            group("translate({} {}) rotate({}) scale({})".format(*rest[:4]), rest[4])
        elif kind == "disc":
            d.plate(circle(*rest[:3]), tone, d.edge, *rest[3:])
        elif kind == "plate" and isinstance(rest[0], str):
            d.plate(rest[0], tone, d.edge, *rest[1:])
        elif kind == "lamp" and isinstance(rest[0], str):
            d.lamp(rest[0], tone.accent, d.edge * 1.6)
        elif kind == "hoop":
            d.band(*rest, tone)
        elif kind == "orb":
            orb(d, tone, *rest)
        elif kind == "gem":
            gem(d, tone, rest[0])
        elif kind == "beam":
            stroke(d, rest[0], [(rest[1], tone.accent), (rest[1] * 0.45, "#FFFFFF")])
        elif kind == "pipe":
            stroke(d, rest[0], [(rest[1], tone.light), (rest[1] - 2.2, mix(tone.body, tone.deep, 0.2)), (rest[1] * 0.22, mix(tone.body, tone.light, 0.5))])
        else:
            pieces(d, tone, [row])


def rimmed(d, tone, rows, transform=""):
    """Draws the rows with a dark rim and a faint light around them, so that they stand out on any colour."""
    rim = d.define('<filter id="ID" x="-0.3" y="-0.3" width="1.6" height="1.6" color-interpolation-filters="sRGB">'
                   '<feComponentTransfer in="SourceAlpha"><feFuncA type="discrete" tableValues="0 0 0 1"/></feComponentTransfer>'
                   '<feGaussianBlur stdDeviation="1.2"/><feComponentTransfer result="wide"><feFuncA type="linear" slope="7" intercept="-0.35"/>'
                   f'</feComponentTransfer><feFlood flood-color="{INK}" flood-opacity="0.9"/><feComposite operator="in" in2="wide" result="rim"/>'
                   f'<feGaussianBlur in="wide" stdDeviation="1.6" result="soft"/><feFlood flood-color="{tone.accent}" flood-opacity="0.45"/>'
                   '<feComposite operator="in" in2="soft" result="halo"/>'
                   '<feMerge><feMergeNode in="halo"/><feMergeNode in="rim"/><feMergeNode in="SourceGraphic"/></feMerge></filter>')
    d.edge = 1.3
    d.add(f'<g filter="{rim}"><g transform="{transform}">')
    draw(d, tone, rows)
    d.add("</g></g>")


def write_icons(icons, transform="scale(0.97)"):
    for name, (tone, rows) in icons.items():
        d = Drawing(SIZE)
        rimmed(d, tone, rows, transform)
        d.write(f"items/{name}")


# Shapes that several families use.
BOLT = sharp([(5, -20), (-11, 3), (-2, 3), (-6, 20), (11, -5), (2, -5)])
CROWN = sharp([(0, -12), (6, -2), (15, -9), (12, 8), (-12, 8), (-15, -9), (-6, -2)])
FEATHERS = sharp([(8, 4), (24, -8), (43, -26), (40, -10), (33, -5), (39, -3), (32, 7), (26, 8), (30, 13), (14, 20)])
WYVERN_WING = sharp([(6, -2), (18, -24), (27, -37), (44, -12), (44, 14), (36, 2), (29, 16), (22, 6), (10, 18)])
HORN = "M10 -12Q30 -14 27 -42Q46 -16 22 4Z"
SNOWFLAKE = ("around", 6, 0, [("beam", "M0 0V-11M-3.5 -9L0 -6L3.5 -9", 2.2)])
