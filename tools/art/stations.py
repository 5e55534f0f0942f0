#!/usr/bin/env python3
"""The reward stations of the campaign map: a wheel, a hull with vanes, and a core in the shape of what it yields."""
from pen import Drawing, Tone, flipped, ring

STEEL = Tone("#E4EEFF", "#5A6CAC", "#141A40", "#9FD0FF")
KINDS = {"gold": (Tone("#FFF4C0", "#E8A020", "#5A3004", "#FFD24A"), ring(12, 19)),
         "gem": (Tone("#F6E0FF", "#A04CE8", "#300C5E", "#E08CFF"), [(-12, -16), (12, -16), (21, -4), (0, 21), (-21, -4)]),
         "stone": (Tone("#DCFFFA", "#18B0B8", "#063648", "#6FF3FF"), [(0, -23), (14, -10), (14, 10), (0, 23), (-14, 10), (-14, -10)]),
         "recipe": (Tone("#EEFFD0", "#52B038", "#103A14", "#B8F23C"), ring(8, 22, 0, 15))}
SIZE = 200


def station(kind, tone, heart):
    parts = {name: Drawing(SIZE) for name in ("halo", "wheel", "body", "core")}
    halo, wheel, body, core = parts.values()
    halo.glow(0, 0, 100, tone.accent, 0.9)

    for x, y in ring(6, 56, 30):
        wheel.path(f"M0 0L{x:.1f} {y:.1f}", stroke=STEEL.body, stroke_width=5)
    wheel.band(56, 11, STEEL)
    for x, y in ring(6, 56, 30):
        wheel.plate([(x + a, y + b) for a, b in ring(6, 11)], tone, 1.1)
        wheel.core(x, y, 3, tone.accent)

    vane = [(34, -9), (66, -9), (76, -30), (86, -24), (86, 24), (76, 30), (66, 9), (34, 9)]
    for points, side in ((vane, 1), (flipped(vane), -1)):
        body.plate(points, tone)
        body.groove([(side * 42, 0), (side * 68, 0)], tone, 1.6)
        body.lamp([(side * 77, -17), (side * 81, -17), (side * 81, 17), (side * 77, 17)], tone.accent)
    body.plate([(-9, -34), (0, -82), (9, -34)], STEEL)
    body.core(0, -78, 3, tone.accent)
    body.plate(ring(8, 43, 22.5), tone, 1.8, radius=5)
    body.circle(0, 0, 30, body.radial([tone.body, (tone.deep, 1, 0.6), "#05061A"]), stroke=tone.light, stroke_width=1.5)

    core.glow(0, 0, 44, tone.accent, 1)
    core.lamp(heart, tone.accent, 4)
    core.path([(x * 0.55, y * 0.55) for x, y in heart], "#FFFFFF", opacity=0.55, stroke=tone.body, stroke_width=1.5)
    for name, drawing in parts.items():
        drawing.write(f"campaign/station/{kind}/{name}")


if __name__ == "__main__":
    for kind, look in KINDS.items():
        station(kind, *look)
