"""What the pictures of rewards share: an icon that is drawn in 64 units and written in 96, and its small marks."""
import math

from hull import outlines, pieces
from icons import DARK, Icon, disc
from pen import Drawing, Tone, mix, smooth

SIZE = 96


def tone_of(body, accent="#FFFFFF"):
    """A family of colours around one."""
    return Tone(mix(body, "#FFFFFF", 0.8), body, mix(body, "#0A0630", 0.66), accent)


def moved(points, x=0, y=0, scale=1.0, turn=0.0):
    c, s = math.cos(math.radians(turn)) * scale, math.sin(math.radians(turn)) * scale
    return [(x + p[0] * c - p[1] * s, y + p[0] * s + p[1] * c, *p[2:]) for p in points]


class Group:
    """What is drawn inside `with Group(drawing, ...)` is moved, turned and scaled."""

    def __init__(self, drawing, x=0, y=0, scale=1.0, turn=0.0):
        self.drawing, self.transform = drawing, f"translate({x:.2f} {y:.2f}) rotate({turn}) scale({scale:.3f})"

    def __enter__(self):
        self.drawing.add(f'<g transform="{self.transform}">')

    def __exit__(self, *_):
        self.drawing.add("</g>")


def craft(drawing, tone, parts):
    """A ship or drone from its (rows, side) pairs, with the light around it."""
    drawing.edge = 1.3
    drawing.aura("".join(outlines(rows, side) for rows, side in parts), tone.accent, 2.6, 0.5)
    for rows, side in parts:
        pieces(drawing, tone, rows, side)


# Strokes of the few signs that icons bear, in a box 8 wide and 12 high.
GLYPHS = {"0": "M0 -6C-5.3 -6 -5.3 6 0 6C5.3 6 5.3 -6 0 -6Z", "1": "M-2.5 -3.5L1 -6V6",
          "2": "M-3.6 -3C-3.6 -7 4 -7 3.6 -2.6C3.4 0 -2 2.5 -3.8 6H4",
          "3": "M-3.4 -4.4C0 -8 5.6 -4.6 2.6 -1.4Q1.6 -0.4 -0.6 -0.3C6 -0.3 4.4 8.8 -3.8 4.8", "4": "M2 6V-6L-4.2 2.6H4.4",
          "5": "M3.4 -6H-2.6L-3.2 -0.8C5.6 -3.4 6 9.2 -3.8 5", "6": "M2.8 -5.8C-6 -7 -5.6 6 0 6C5.4 6 5 -4.6 -3.8 0.6",
          "7": "M-3.8 -6H3.8L-1.2 6", "8": "M0 -0.5C-4.8 -1 -4.4 -6 0 -6C4.4 -6 4.8 -1 0 -0.5C-5.4 0 -5 6 0 6C5 6 5.4 0 0 -0.5",
          "9": "M-2.8 5.8C6 7 5.6 -6 0 -6C-5.4 -6 -5 4.6 3.8 -0.6", "S": "M3.4 -4.8C-3.6 -9 -6.4 -1.6 0 -0.2C6.6 1.2 3.6 9 -3.8 4.6",
          "?": "M-3.6 -3.2C-3.4 -7.4 4 -7.2 3.7 -2.9C3.5 -0.6 0 -0.6 0 2M0 6V6.1",
          "X": "M-3.8 -6L3.8 6M3.8 -6L-3.8 6", "P": "M-3 6V-6H0C5.2 -6 5.2 1.2 0 1.2H-3"}


def letters(drawing, text, x, y, scale=1.0, color="#FFFFFF", rim=DARK):
    for paint, width in ((rim, 5.4), (color, 2.5)):
        for place, sign in enumerate(text):
            with Group(drawing, x + (place - (len(text) - 1) / 2) * 10 * scale, y, scale):
                drawing.path(GLYPHS[sign], stroke=paint, stroke_width=width, stroke_linecap="round", stroke_linejoin="round")


class Token(Icon):
    """Every piece has its own dark rim, so pieces may lie on each other and stand in groups."""

    def piece(self, shape, tone=None, light=0.0, radius=2.0):
        d = shape if isinstance(shape, str) else smooth(shape, radius)
        self.path(d, DARK, stroke=DARK, stroke_width=3.4, stroke_linejoin="round", opacity=0.8)
        self.plate(d, tone or self.tone, 1.05, light)
        return self

    def facet(self, points, light, tone=None):
        """A flat face of a crystal; light is -1 to 1."""
        tone = tone or self.tone
        color = mix(tone.body, tone.light, light) if light >= 0 else mix(tone.body, tone.deep, -light)
        self.path(smooth(points, 0.3), self.linear([mix(color, "#FFFFFF", 0.22), color]), stroke=tone.light,
                  stroke_width=0.6, stroke_opacity=0.75, stroke_linejoin="round")
        return self

    def crystal(self, outline, tone=None, table=0.5):
        """A cut stone around 0, 0: each edge has a face, bright if it looks up and left."""
        self.piece(outline, tone, radius=1)
        inner = moved(outline, 0, -1, table)
        for n, (x, y) in enumerate(outline):
            (nx, ny), after = outline[(n + 1) % len(outline)], inner[(n + 1) % len(outline)]
            facing = (-(ny - y) * 0.55 + (nx - x) * 0.83) / math.hypot(nx - x, ny - y)
            self.facet([(x, y), (nx, ny), after, inner[n]], facing * 0.62, tone)
        return self.facet(inner, 0.25, tone)

    def line(self, d, color, width, opacity=1.0):
        self.path(d, stroke=color, stroke_width=float(width), stroke_linecap="round", stroke_linejoin="round", opacity=opacity)
        return self

    def halo(self, color=None, alpha=0.8):
        self.glow(0, 0, 32, color or self.tone.body, alpha)
        return self

    def mark(self, text, tone=None):
        """A number or question mark in the upper right corner; a cell's amount stands below."""
        self.piece(disc(20, -20, 9.6), tone, -0.45)
        letters(self, text, 20, -20, 0.9 if len(text) == 1 else 0.68)
        return self

    def done(self):
        self.body = [f'<g transform="scale({SIZE / self.width})">', *self.body, "</g>"]
        self.width = self.height = SIZE
        Drawing.write(self, f"rewards/{self.name}")
