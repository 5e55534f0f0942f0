"""Hulls from tables: each row is one piece, drawn in order.

    ("hull", half outline, light)   a plate and its mirror image in one; light -1 to 1 shifts its shade
    ("plate", outline, light)       a plate on the side that is drawn
    ("panel", outline)              a dark inset; ("hpanel", half outline) a mirrored one
    ("lamp", outline)               a piece that shines in the accent colour; ("hlamp", half outline)
    ("groove", points)              a seam; ("hgroove", points) one on both sides
    ("glass", x, y, width, height)  a cockpit
    ("core", x, y, radius)          the bright heart
    ("eye", x, y, radius)           a heart in a dark socket
    ("nozzle", x, y, width)         an engine's mouth and its light, below it
    ("barrel", x, y, width, length) a gun that points up; a negative length points down
"""
from pen import flipped, mirrored, mix, smooth


def pieces(d, tone, rows, side=1):
    """Draws the rows; side -1 mirrors what stands on one side."""
    turn = flipped if side < 0 else list
    for kind, *rest in rows:
        if kind == "hull":
            # Its shadow on the plates below.
            d.path(smooth(mirrored(rest[0])), "#050512", filter=d.blur(d.edge * 1.3), opacity=0.6,
                   transform=f"translate(0 {d.edge * 1.4:.2f})")
            d.plate(mirrored(rest[0]), tone, d.edge, *rest[1:])
        elif kind == "plate":
            d.plate(turn(rest[0]), tone, d.edge, *rest[1:])
        elif kind in ("panel", "hpanel"):
            panel(d, tone, mirrored(rest[0]) if kind == "hpanel" else turn(rest[0]))
        elif kind == "lamp":
            d.lamp(turn(rest[0]), tone.accent, d.edge * 1.6)
        elif kind == "hlamp":
            d.lamp(mirrored(rest[0]), tone.accent, d.edge * 1.6)
        elif kind == "groove":
            d.groove(turn(rest[0]), tone, d.edge * 0.8)
        elif kind == "hgroove":
            d.groove(rest[0], tone, d.edge * 0.8)
            d.groove(flipped(rest[0]), tone, d.edge * 0.8)
        elif kind == "glass":
            glass(d, tone, rest[0] * side, *rest[1:])
        elif kind == "core":
            d.core(rest[0] * side, rest[1], rest[2], tone.accent)
        elif kind == "eye":
            eye(d, tone, rest[0] * side, *rest[1:])
        elif kind == "nozzle":
            nozzle(d, tone, rest[0] * side, *rest[1:])
        elif kind == "barrel":
            barrel(d, tone, rest[0] * side, *rest[1:])
        else:
            raise ValueError(kind)


def twice(*rows):
    """Rows of the right side, and their mirror images, in a part that spans both."""
    return [(kind, turn(outline), *rest) for kind, outline, *rest in rows for turn in (list, flipped)]


def outlines(rows, side=1):
    """One path around all plates, for the light around them."""
    turn = (lambda points: flipped(points)[::-1]) if side < 0 else list  # all the same way round, else they leave holes
    return "".join(smooth(mirrored(row[1]) if row[0] == "hull" else turn(row[1]))
                   for row in rows if row[0] in ("hull", "plate"))


def panel(d, tone, points):
    path = smooth(points, 1.5)
    d.path(path, d.linear([mix(tone.deep, "#05050F", 0.35), mix(tone.deep, tone.body, 0.35)]))
    d.path(path, stroke=d.linear([mix(tone.deep, "#000000", 0.4), tone.light]), stroke_width=d.edge * 0.55,
           stroke_opacity=0.8, stroke_linejoin="round")


def glass(d, tone, x, y, width, height):
    half = [(0, -height / 2), (width * 0.42, -height * 0.2), (width / 2, height * 0.22), (0, height / 2)]
    shape = smooth([(x + px, y + py) for px, py in mirrored(half)], width * 0.5)
    d.path(shape, mix(tone.deep, "#000008", 0.5), stroke=mix(tone.deep, "#000000", 0.2), stroke_width=d.edge * 1.5)
    d.path(shape, d.linear([mix(tone.accent, "#FFFFFF", 0.6), mix(tone.accent, tone.deep, 0.25),
                            mix(tone.deep, "#000010", 0.3)]))
    shine = [(x - width * 0.2, y - height * 0.2), (x - width * 0.02, y - height * 0.36), (x - width * 0.06, y + height * 0.02)]
    d.path(smooth(shine, 1), "#FFFFFF", opacity=0.85)


def eye(d, tone, x, y, radius):
    d.circle(x, y, radius * 1.75, d.linear([mix(tone.deep, "#000000", 0.55), mix(tone.deep, tone.body, 0.4)]))
    d.add(f'<circle cx="{x}" cy="{y}" r="{radius * 1.75:.2f}" fill="none" stroke="{tone.light}" '
          f'stroke-opacity="0.8" stroke-width="{d.edge * 0.6:.2f}"/>')
    d.core(x, y, radius, tone.accent)


def nozzle(d, tone, x, y, width):
    mouth = [(x - width / 2, y), (x + width / 2, y), (x + width * 0.38, y + width * 0.6), (x - width * 0.38, y + width * 0.6)]
    d.plate(mouth, tone, d.edge * 0.8, -0.45, 1)
    d.glow(x, y + width * 0.75, width * 0.95, tone.accent, 0.85, 0.75)
    d.add(f'<ellipse cx="{x}" cy="{y + width * 0.62:.2f}" rx="{width * 0.32:.2f}" ry="{width * 0.13:.2f}" fill="#FFFFFF"/>')


def barrel(d, tone, x, y, width, length):
    tip = y - length
    low, high = max(y, tip), min(y, tip)
    body = [(x - width / 2, high), (x + width / 2, high), (x + width / 2, low), (x - width / 2, low)]
    d.plate(body, tone, d.edge * 0.75, -0.3, width * 0.3)
    d.lamp([(x - width * 0.28, tip - 0.8), (x + width * 0.28, tip - 0.8), (x + width * 0.28, tip + 0.8),
            (x - width * 0.28, tip + 0.8)], tone.accent, d.edge)
