#!/usr/bin/env python3
"""What the player catches, 48 units: green and golden things in a bubble of light."""
from pen import Drawing, Tone, mirrored, ring, smooth

GREEN = Tone("#F0FFF4", "#6CFF9A", "#0C6A44", "#FFFFFF")
GOLD = Tone("#FFFBE0", "#FFD24A", "#9A5600", "#FFFFFF")
SILVER = Tone("#FFFFFF", "#C3D0EA", "#56648F", "#FFFFFF")
BLUE = Tone("#EAFBFF", "#5CC8FF", "#123C9A", "#FFFFFF")
RED = Tone("#FFE8E4", "#FF6A7A", "#8A0F3C", "#FFFFFF")


def bubble(name, tone, *shapes, size=56):
    """Shapes: outline and how light it is."""
    d = Drawing(size)
    r = size / 2 - 7
    d.glow(0, 0, size / 2, tone.body, 0.9)
    d.circle(0, 0, r, d.radial([(tone.deep, 0.55), (tone.deep, 0.75, 0.6), (tone.body, 0.85)]))
    d.add(f'<circle r="{r}" fill="none" stroke="{d.linear([tone.light, tone.body])}" stroke-width="2"/>')
    for shape, light in shapes:
        path = shape if isinstance(shape, str) else smooth(shape, 1.4)
        d.path(path, "#05050F", stroke="#05050F", stroke_width=3, opacity=0.55, stroke_linejoin="round")
        d.plate(path, tone, 1, light)
    d.path(f"M{-r * 0.62:.1f} {-r * 0.42:.1f}A{r * 0.76:.1f} {r * 0.76:.1f} 0 0 1 {r * 0.1:.1f} {-r * 0.76:.1f}", stroke="#FFFFFF", stroke_width=2.6, stroke_linecap="round", opacity=0.85)
    d.write(f"pickups/{name}")


def coin(name, tone, rim, face, line):
    d = Drawing(40)
    d.glow(0, 0, 20, tone.body, 0.8)
    d.circle(0, 0, 14, d.linear(rim))
    d.add(f'<circle r="13.4" fill="none" stroke="{tone.light}" stroke-width="1.2"/>')
    d.circle(0, 0, 10, d.linear(face))
    d.path(ring(5, 7.6, 0, 3.6), tone.light, stroke=line, stroke_width=0.7)
    d.write(f"pickups/{name}")


def main():
    bubble("power", GREEN, ([(0, -13), (12, 0), (5.5, 0), (5.5, 12), (-5.5, 12), (-5.5, 0), (-12, 0)], 0.3))
    bubble("bomb", RED, ("M-9 2.5A9 9 0 0 1 9 2.5A9 9 0 0 1 -9 2.5Z", 0.2), ([(3, -8), (8, -13), (11, -10), (6, -5)], 0.5))
    bubble("shield", BLUE, (mirrored([(0, -13), (11, -9), (10, 4, 5), (0, 13, 2)]), 0.3))
    bubble("heart", RED, ("M0 12C-17 1 -13 -11 -5.5 -11C-2 -11 0 -8 0 -7C0 -8 2 -11 5.5 -11C13 -11 17 1 0 12Z", 0.3))
    bubble("magnet", GOLD, ("M-10 -11H-4V1A4 4 0 0 0 4 1V-11H10V1A10 10 0 0 1 -10 1Z", 0.2))
    bubble("star", GOLD, (ring(5, 14.5, 0, 6.8), 0.3))

    coin("coin", GOLD, ["#FFF6C0", "#FFC93C", "#C47A0A"], ["#E09A1C", "#FFDC6A"], "#B8700A")
    coin("coin_silver", SILVER, ["#FFFFFF", "#C3D0EA", "#6A7AA8"], ["#8C9CC4", "#E2EAFA"], "#56648F")
    d = Drawing(44)  # a crystal
    tone = Tone("#FFE8FF", "#D07BFF", "#4A1A9A", "#FFFFFF")
    d.glow(0, 0, 22, tone.body, 0.85)
    outline = mirrored([(0, -16, 1), (9, -6, 1), (9, 6, 1), (0, 16, 1)])
    d.plate(outline, tone, 1.1, 0.1)
    d.path([(0, -16, 0), (3.4, -4, 0), (3.4, 6, 0), (0, 16, 0), (-9, 6, 0), (-9, -6, 0)], "#FFFFFF", opacity=0.35)
    d.path([(0, -16, 0), (-3.4, -4, 0), (-9, -6, 0)], "#FFFFFF", opacity=0.5)
    d.write("pickups/crystal")


if __name__ == "__main__":
    main()
