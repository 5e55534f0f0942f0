#!/usr/bin/env python3
"""Of a stage's HUD and its end: what ails the ship, the clear-enemy seals, the piggy bank."""
from pen import Drawing, Tone, ring

ACID = Tone("#F4FFD0", "#B8F23C", "#3C7A0C", "#FFFFFF")
ICE = Tone("#FFFFFF", "#8FF6FF", "#1C62B8", "#FFFFFF")
FIRE = Tone("#FFF2B0", "#FF8A3C", "#A8200C", "#FFFFFF")
STUN = Tone("#FBF0FF", "#D3B0FF", "#5A2AA8", "#FFFFFF")
GOLD = Tone("#FFFBE0", "#FFD24A", "#9A5600", "#FFFFFF")
STEEL = Tone("#DDE6FA", "#7C8CC4", "#262E5C", "#FFFFFF")
PINK = Tone("#FFEAF2", "#FF9CC2", "#A83A74", "#FFFFFF")


def ailment(name, tone, outline):
    d = Drawing(48)
    d.plate(outline, tone, 1.2, 0.25)
    d.write(f"stage/{name}")


def seal(name, tone):
    d = Drawing(150)
    d.plate(ring(16, 73, 0, 64), tone, 2, 0.15)
    d.circle(0, 0, 55, d.linear(["#1C2352", "#0B0E2C"]), stroke=tone.light, stroke_width=2.5)
    d.write(f"stage/{name}")


def piggy(d, tone=PINK):
    d.glow(0, 0, 85, tone.body, 0.4)
    for x in (-40, 18):
        d.plate([(x, 30), (x + 24, 30), (x + 22, 66), (x + 2, 66)], tone, 1.6, -0.2, radius=6)
    d.path("M-62 -4C-84 -6 -80 -30 -70 -24C-62 -18 -76 -10 -80 -16", stroke=tone.body, stroke_width=5, stroke_linecap="round")
    d.plate("M-66 4C-66 -32 -36 -48 -2 -48C34 -48 62 -28 62 4C62 36 34 52 -2 52C-36 52 -66 38 -66 4Z", tone, 2.2, 0.1)
    d.plate([(20, -38), (40, -64), (50, -26)], tone, 1.6, 0.2, radius=5)
    d.plate([(52, -12), (78, -10), (78, 22), (52, 24)], tone, 1.6, 0.25, radius=9)
    for x, y, r, color in [(63, 6, 3, tone.deep), (72, 6, 3, tone.deep), (36, -12, 6, "#2A0F2C"), (38, -14, 2, "#FFFFFF")]:
        d.circle(x, y, r, color)
    d.path("M-22 -37Q-4 -42 12 -38", stroke="#4A1238", stroke_width=6, stroke_linecap="round")
    d.plate([(-34, 0), (-25, -12), (-3, -12), (6, 0), (-14, 24)], STUN, 1.4, 0.1)
    return d


def main():
    ailment("acid", ACID, "M0 -21C6 -10 15 -2 15 7A15 14 0 0 1 -15 7C-15 -2 -6 -10 0 -21Z")
    ailment("ice", ICE, ring(6, 22, 0, 8))
    ailment("fire", FIRE, "M2 -22C4 -10 16 -6 16 7A16 14 0 0 1 -16 7C-16 0 -12 -4 -10 -10L-6 -3C-6 -12 -3 -17 2 -22Z")
    ailment("stun", STUN, [(6, -22), (-14, 4), (-2, 4), (-6, 22), (14, -5), (2, -5)])
    seal("cleared", GOLD)
    seal("not_cleared", STEEL)
    piggy(Drawing(170)).write("stage/piggy")


if __name__ == "__main__":
    main()
