"""What all drawings share: colours, plates with a light edge, glows, and the writing of SVG files.

Drawings have their middle at 0, 0, x to the right and y downwards, in interface units.
"""
import math
import pathlib

ROOT = pathlib.Path(__file__).resolve().parents[2] / "assets" / "art"


def mix(a, b, share):
    """A colour between two."""
    one, two = (tuple(int(c[i:i + 2], 16) for i in (1, 3, 5)) for c in (a, b))
    return "#" + "".join(f"{round(x + (y - x) * share):02X}" for x, y in zip(one, two))


class Tone:
    """A family's colours: light edge, body, deep shade, and the accent of its core."""

    def __init__(self, light, body, deep, accent, core="#FFFFFF"):
        self.light, self.body, self.deep, self.accent, self.core = light, body, deep, accent, core


PLAYER = Tone("#E8F1FF", "#7FA6FF", "#1B2A5A", "#6FF3FF")
MAGENTA = Tone("#FF9EC4", "#C22A6D", "#3A0B2E", "#FFE14D")
AMBER = Tone("#FFD08A", "#C46A1B", "#3B1A08", "#6BFFEA")
VIOLET = Tone("#D3B0FF", "#6B35C9", "#1D0B45", "#7CFFB2")
GOLDEN = Tone("#FFF2B0", "#FFC93C", "#7A4A00", "#FFFFFF")


def number(value):
    return f"{value:.2f}".rstrip("0").rstrip(".") if "." in f"{value:.2f}" else f"{value:.2f}"


def smooth(points, radius=2.0, closed=True):
    """A path through the points with rounded corners. A point may bring its own radius."""
    points = [(p[0], p[1], p[2] if len(p) > 2 else radius) for p in points]
    parts = []
    count = len(points)
    for i, (x, y, r) in enumerate(points):
        if not closed and i in (0, count - 1):
            parts.append(f"{'M' if i == 0 else 'L'}{number(x)} {number(y)}")
            continue
        ends = []
        for nx, ny, _ in (points[i - 1], points[(i + 1) % count]):
            length = math.hypot(nx - x, ny - y) or 1
            share = min(r, length / 2) / length
            ends.append((x + (nx - x) * share, y + (ny - y) * share))
        (ax, ay), (bx, by) = ends
        parts.append(f"{'M' if i == 0 else 'L'}{number(ax)} {number(ay)}"
                     f"Q{number(x)} {number(y)} {number(bx)} {number(by)}")
    return "".join(parts) + ("Z" if closed else "")


def mirrored(half):
    """A whole outline from its right half, given from top to bottom."""
    left = [(-p[0], *p[1:]) for p in reversed(half) if abs(p[0]) > 0.01]
    return list(half) + left


def flipped(points):
    return [(-p[0], *p[1:]) for p in points]


def ring(count, radius, turn=0.0, inner=None):
    """The corners of a regular shape; with an inner radius, of a star."""
    corners = []
    for i in range(count * (2 if inner else 1)):
        angle = math.radians(turn) + 2 * math.pi * i / (count * (2 if inner else 1))
        r = inner if inner and i % 2 else radius
        corners.append((r * math.sin(angle), -r * math.cos(angle)))
    return corners


class Drawing:
    def __init__(self, width, height=None, **root):
        self.width, self.height = width, height or width
        self.root = {key: value for key, value in root.items() if value is not None}
        self.defs, self.body, self.known = [], [], {}
        self.corner = None
        self.marks = []  # corners of what was drawn, for cropping

    # Shared definitions.

    def define(self, text):
        """Adds a definition once; gives its address. `text` has ID where its id belongs."""
        if text not in self.known:
            self.known[text] = f"d{len(self.known)}"
            self.defs.append(text.replace("ID", self.known[text]))
        return f"url(#{self.known[text]})"

    @staticmethod
    def stops(colors):
        parts = []
        for i, stop in enumerate(colors):
            stop = (stop,) if isinstance(stop, str) else stop
            color, alpha = stop[0], stop[1] if len(stop) > 1 else 1
            at = stop[2] if len(stop) > 2 else i / max(1, len(colors) - 1)
            opacity = "" if alpha == 1 else f' stop-opacity="{alpha:.4g}"'
            parts.append(f'<stop offset="{at:.3g}" stop-color="{color}"{opacity}/>')
        return "".join(parts)

    def linear(self, colors, x1=0, y1=0, x2=0, y2=1, units=None):
        space = ' gradientUnits="userSpaceOnUse"' if units else ""
        return self.define(f'<linearGradient id="ID" x1="{number(x1)}" y1="{number(y1)}" x2="{number(x2)}" '
                           f'y2="{number(y2)}"{space}>{self.stops(colors)}</linearGradient>')

    def radial(self, colors, cx=0.5, cy=0.5, r=0.5):
        return self.define(f'<radialGradient id="ID" cx="{cx}" cy="{cy}" r="{r}">{self.stops(colors)}'
                           "</radialGradient>")

    def blur(self, amount):
        return self.define(f'<filter id="ID" x="-1" y="-1" width="3" height="3"><feGaussianBlur '
                           f'stdDeviation="{number(amount)}"/></filter>')

    # Marks.

    def add(self, text):
        self.body.append(text)

    def path(self, d, fill="none", **more):
        if not isinstance(d, str):
            self.marks += [point[:2] for point in d]
            d = smooth(d)
        extra = "".join(f' {key.replace("_", "-")}="{number(value) if isinstance(value, float) else value}"'
                        for key, value in more.items() if value is not None)
        self.add(f'<path d="{d}" fill="{fill}"{extra}/>')

    def circle(self, x, y, r, fill, **more):
        extra = "".join(f' {key.replace("_", "-")}="{value}"' for key, value in more.items())
        self.add(f'<circle cx="{number(x)}" cy="{number(y)}" r="{number(r)}" fill="{fill}"{extra}/>')

    def glow(self, x, y, r, color, alpha=1.0, stretch=1.0):
        """Soft light that fades to nothing."""
        fill = self.radial([(color, alpha * (1 - i / 8) ** 2.2, i / 8) for i in range(9)])
        self.add(f'<ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(r)}" ry="{number(r * stretch)}" '
                 f'fill="{fill}"/>')

    def aura(self, d, color, spread, alpha=0.55):
        """Light around an outline."""
        self.path(d, color, filter=self.blur(spread), opacity=alpha)

    def plate(self, points, tone, edge=1.4, light=0.0, radius=2.0):
        """A piece of hull: lit from above, with a light edge and a bevel. `light` -1 to 1 shifts its shade."""
        self.marks += [] if isinstance(points, str) else [point[:2] for point in points]
        d = points if isinstance(points, str) else smooth(points, radius)
        shade = (lambda c: mix(c, tone.light, light)) if light >= 0 else (lambda c: mix(c, tone.deep, -light))
        fill = self.linear([shade(mix(tone.body, tone.light, 0.68)), (shade(mix(tone.body, tone.light, 0.1)), 1, 0.42),
                            shade(mix(tone.body, tone.deep, 0.85))])
        self.path(d, fill)
        clip = self.define(f'<clipPath id="ID"><path d="{d}"/></clipPath>')
        bevel = self.linear([(tone.light, 0.75), (tone.light, 0.12, 0.5), (tone.deep, 0.7, 1)])
        self.path(d, "none", stroke=bevel, stroke_width=edge * 4.2, clip_path=clip, stroke_linejoin="round")
        rim = self.linear([mix(tone.light, "#FFFFFF", 0.5), tone.light, mix(tone.light, tone.body, 0.6)])
        self.path(d, "none", stroke=rim, stroke_width=edge, stroke_linejoin="round")

    def band(self, radius, width, tone, edge=1.2):
        """A ring of hull."""
        for r, part, color, alpha in ((radius, width + edge * 2, self.linear([tone.light, mix(tone.light, tone.body, 0.7)]), 1),
                                      (radius, width, self.linear([mix(tone.body, tone.light, 0.35), mix(tone.body, tone.deep, 0.8)]), 1),
                                      (radius - width * 0.2, width * 0.25, tone.light, 0.35)):
            self.add(f'<circle r="{number(r)}" fill="none" stroke="{color}" stroke-width="{number(part)}" opacity="{alpha}"/>')

    def groove(self, points, tone, width=1.0):
        """A seam between plates: dark, with light on its lower side."""
        d = smooth(points, 1.5, closed=False)
        self.path(d, stroke=tone.light, stroke_width=width * 0.7, opacity=0.45, transform=f"translate(0 {width * 0.8:.2f})")
        self.path(d, stroke=tone.deep, stroke_width=width, opacity=0.9, stroke_linecap="round")

    def lamp(self, points, color, halo=2.5, radius=1.0):
        """A piece that shines."""
        d = points if isinstance(points, str) else smooth(points, radius)
        self.path(d, color, filter=self.blur(halo), opacity=0.9)
        self.path(d, self.linear([mix(color, "#FFFFFF", 0.85), color]))

    def core(self, x, y, r, color):
        """The bright heart of a hull."""
        self.glow(x, y, r * 2.6, color, 0.9)
        self.circle(x, y, r, self.radial(["#FFFFFF", ("#FFFFFF", 1, 0.35), (mix(color, "#FFFFFF", 0.3), 1, 0.7), color]))

    def crop(self, joint, margin=6):
        """Shrinks the drawing to what is in it. It turns about `joint`, and keeps where that lay in the whole."""
        xs, ys = zip(*self.marks)
        left, top = math.floor(min(xs) - margin), math.floor(min(ys) - margin)
        self.width, self.height = math.ceil(max(xs) + margin) - left, math.ceil(max(ys) + margin) - top
        self.corner = left, top
        x, y = joint
        self.root["pivot"] = f"{(x - left) / self.width:.4f} {1 - (y - top) / self.height:.4f}"
        self.root["at"] = f"{number(x)} {number(-y)}"

    def write(self, name, zoom=1):
        w, h = self.width, self.height
        left, top = self.corner or (-w / 2, -h / 2)
        root = "".join(f' data-{key}="{value}"' for key, value in self.root.items())
        path = ROOT / f"{name}.svg"
        path.parent.mkdir(parents=True, exist_ok=True)
        defs = f"<defs>{''.join(self.defs)}</defs>\n" if self.defs else ""
        body = "\n".join(self.body)
        path.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{number(w * zoom)}" height="{number(h * zoom)}" '
                        f'viewBox="{number(left)} {number(top)} {number(w)} {number(h)}"{root}>\n{defs}{body}\n</svg>\n')
