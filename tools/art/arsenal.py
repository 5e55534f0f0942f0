#!/usr/bin/env python3
"""The shots and slashes of ships 5 to 8, and the pickups that carry a ship."""
from bullets import player
from pen import Drawing, mirrored, ring
from pickups import GOLD, GREEN

CYAN, MINT, WHITE = "#8FF6FF", "#6FFFE0", "#FFFFFF"


def shots():
    player("dart", (22, 44), CYAN, mirrored([(0, -19, 1), (6.5, 2, 2), (7, 15, 1), (0, 8, 1)]), mirrored([(0, -14, 1), (2.6, 2, 1), (0, 6, 1)]))
    player("slug", (56, 96), CYAN, mirrored([(0, -42, 6), (17, -22, 12), (17, 8, 2), (23, 30, 1), (9, 22, 1), (0, 44, 1)]),
           mirrored([(0, -35, 5), (10, -19, 8), (8, 8, 3), (0, 28, 1)]))
    player("fragment", (22, 36), CYAN, [(0, -15, 1), (7, -3, 1), (1, 15, 1), (-6, -1, 1)], [(0, -11, 1), (3, -3, 1), (0, 8, 1), (-3, -2, 1)])
    player("wisp", (26, 42), MINT, mirrored([(0, -16, 7), (9, -8, 7), (0, 19, 1)]), mirrored([(0, -13, 4), (4.6, -7, 4), (0, 8, 1)]))
    player("blade", (150, 90), WHITE, "M-68 36Q-58 -34 4 -34Q54 -32 68 12Q38 -10 0 -8Q-40 -4 -68 36Z",
           "M-52 6Q-36 -29 4 -29Q40 -28 56 -4Q30 -20 2 -19Q-30 -18 -52 6Z")
    player("blade_super", (84, 64), WHITE, "M-38 24Q-32 -16 0 -27Q32 -16 38 24Q26 2 12 -2L0 14L-12 -2Q-26 2 -38 24Z",
           "M-27 2Q-19 -16 0 -22Q19 -16 27 2Q16 -10 6 -10L0 2L-6 -10Q-16 -10 -27 2Z")
    d = Drawing(140)
    d.glow(0, 0, 70, MINT, 0.9)
    d.path(ring(6, 58, 0, 30), d.radial([WHITE, (MINT, 0.8, 0.6), (MINT, 0.3)]), stroke=WHITE, stroke_width=1.2)
    d.circle(0, 0, 42, "none", stroke=WHITE, stroke_width=2.4, stroke_dasharray="32 12")
    d.glow(0, 0, 34, WHITE, 1)
    d.write("bullets/core")


def slashes():
    d = Drawing(128)
    for width, blur in ((9, 4), (3.4, 0.5)):
        d.path(f"M-60 0Q0 {-width * 2} 60 0Q0 {width} -60 0Z", WHITE, filter=d.blur(blur), opacity=0.5 if blur > 1 else 1)
    d.write("fx/cut")
    d = Drawing(384)
    for turn in (0, 120, 240):
        d.path("M-186 0A186 186 0 0 1 93 -161Q-20 -186 -100 -118Q-164 -66 -186 0Z", d.linear([(WHITE, 0), WHITE], 0, 1, 1, 0),
               transform=f"rotate({turn})")
    d.write("fx/whirl")
    d = Drawing(384)
    d.circle(0, 0, 190, d.radial([(WHITE, 0), (WHITE, 0.08, 0.75), (WHITE, 0.6)]), stroke=WHITE, stroke_width=3)
    d.write("fx/reach")


def capsule(name, tone, outline, marks):
    """A frame around the offered ship's picture."""
    d = Drawing(88)
    d.glow(0, 0, 44, tone.body, 0.8)
    d.path(outline, d.radial([("#05050F", 0.9), (tone.deep, 0.85, 0.7), (tone.body, 0.85)]), stroke=tone.light, stroke_width=2)
    for mark in marks:
        d.path(mark, tone.light, stroke=tone.deep, stroke_width=1.4)
    d.write(f"pickups/{name}")


def main():
    shots()
    slashes()
    # Two arrows that chase each other change the ship; a plus adds one.
    capsule("ship_change", GOLD, "M-32 0A32 32 0 0 1 32 0A32 32 0 0 1 -32 0Z", ["M-42 6L-32 -10L-22 6Z", "M42 -6L32 10L22 -6Z"])
    capsule("wingman", GREEN, ring(6, 36), ["M22 -36h8v8h8v8h-8v8h-8v-8h-8v-8h8Z"])


if __name__ == "__main__":
    main()
