#!/usr/bin/env python3
"""The campaign map: a sky for each chapter, the pads of the levels, the ways between them and the black hole."""
import math
import random

from pen import Drawing, Tone, mix, ring, smooth
from space import tinted

WIDE, HIGH = 720, 1600
SKIES = [("#0B0828", "#5B2FD0", "#D04AB0", "#8FB4FF"), ("#04122A", "#1268B8", "#19B8A0", "#B8F6FF"),
         ("#180618", "#B02848", "#F08028", "#FFD08A"), ("#07041A", "#38209A", "#C8348A", "#FFC86A")]
OPEN, BOSS = Tone("#E8FBFF", "#2F8FE8", "#10245A", "#6FF3FF"), Tone("#FFD8C8", "#D8324E", "#480A26", "#FF8A5C")
SHUT = Tone("#8C98C8", "#39426E", "#12162E", "#5A68A0")


def sky(chapter, ground, first, second, light):
    d = Drawing(WIDE, HIGH, scale=0.75, solid=1)
    area, to_corner = f'x="0" y="0" width="{WIDE}" height="{HIGH}"', f'transform="translate({-WIDE / 2} {-HIGH / 2})"'
    d.add(f'<rect {area} {to_corner} fill="{ground}"/>')
    side = 1 if chapter % 2 else -1
    for x, y, r, color in ((-240, -330, 620, first), (260, 120, 560, second), (-160, 520, 560, first)):
        d.glow(x * side, y, r, color, 0.75)
    for seed, (color, waves, alpha, opacity) in enumerate(((first, 0.0035, "3 1 0 0 -1.9", 0.7), (second, 0.005, "4 1.4 0 0 -2.85", 0.55),
                                                           (light, 0.007, "4 2 0 0 -3.6", 0.4), (ground, 0.004, "0 3.4 0 0 -1.45", 0.85))):
        noise = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" {area} color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" '
                         f'baseFrequency="{waves} {waves * 0.8:.4f}" numOctaves="6" seed="{seed + 7 * chapter}"/>{tinted(color, alpha)}</filter>')
        d.add(f'<g {to_corner}><rect {area} filter="{noise}" opacity="{opacity}"/></g>')
    dice = random.Random(chapter)
    for i in range(420):
        x, y, r = dice.uniform(-360, 360), dice.uniform(-800, 800), 0.6 + 1.5 * dice.random() ** 4
        d.circle(x, y, r, dice.choice(("#FFFFFF", light)), opacity=f"{dice.uniform(0.3, 1):.2f}")
        if i < 16:
            d.glow(x, y, 18, light, 0.7)
            d.path(smooth([(x + a, y + b) for a, b in ring(4, dice.uniform(7, 14), 0, 1.2)], 0), "#FFFFFF")
    d.write(f"campaign/sky{chapter}")


def pad(name, tone, corners, shines):
    d = Drawing(190)
    if shines:
        d.glow(0, 0, 95, tone.accent, 1)
    turn = 180 / corners
    d.path(smooth([(x, y + 9) for x, y in ring(corners, 62, turn)], 10), mix(tone.deep, "#000000", 0.4))
    d.plate(ring(corners, 62, turn), tone, 2.2, radius=10)
    face = smooth(ring(corners, 46, turn), 7)
    d.path(face, d.radial([mix(tone.body, tone.deep, 0.35), tone.deep], 0.5, 0.85, 0.8), stroke=tone.accent, stroke_width=2.5)
    for x, y in ring(corners, 54, turn):
        d.circle(x, y, 2.6, "#FFFFFF" if shines else tone.accent)
    d.write(f"campaign/{name}")


def boss_shade():
    """Sets a boss off from whatever lies behind it."""
    d = Drawing(128, scale=1)
    d.circle(0, 0, 64, d.radial([("#4A0A24", 0.95), ("#14041A", 0.85, 0.5), ("#08031A", 0.35, 0.78), ("#08031A", 0, 1)]))
    d.write("campaign/boss_shade")


def ways():
    d = Drawing(32, 36, solid=1)
    glow = d.linear([("#2FA8FF", 0), ("#2FA8FF", 0.4, 0.36), ("#6FF3FF", 1, 0.42), ("#FFFFFF", 1, 0.5), ("#6FF3FF", 1, 0.58), ("#2FA8FF", 0.4, 0.64), ("#2FA8FF", 0)])
    d.add(f'<rect x="-16" y="-18" width="32" height="36" fill="{glow}"/>')
    d.write("campaign/way_passed")
    d = Drawing(22, 36, solid=1)
    d.circle(0, 0, 5.5, "#0B0E2C", opacity=0.6)
    d.circle(0, 0, 3.6, "#B8C6F4")
    d.write("campaign/way_ahead")


def black_hole():
    d = Drawing(200)
    d.glow(0, 0, 100, "#B060FF", 1)
    for arm in range(7):
        curve = [((26 + 7 * t) * math.cos(arm * 0.8976 + t * 0.33), (26 + 7 * t) * math.sin(arm * 0.8976 + t * 0.33)) for t in range(8)]
        line = smooth(curve, 12, closed=False)
        d.path(line, stroke="#FF7AD0", stroke_width=8, opacity=0.55, filter=d.blur(3))
        d.path(line, stroke="#FFE8FF", stroke_width=1.8, opacity=0.8, stroke_linecap="round")
    d.circle(0, 0, 32, "#FFE0B0", filter=d.blur(4))
    d.circle(0, 0, 28, "#03020C")
    d.write("campaign/black_hole")


def marker():
    d = Drawing(220)
    d.glow(0, 0, 110, "#FFD24A", 0.9)
    d.circle(0, 0, 72, "none", stroke="#FFD24A", stroke_width=9, opacity=0.7, filter=d.blur(5))
    d.circle(0, 0, 72, "none", stroke="#FFF2B0", stroke_width=5, stroke_dasharray="78 35.1", stroke_linecap="round")
    for quarter in range(4):
        d.path("M0 -68L9 -86L-9 -86Z", "#FFD24A", transform=f"rotate({quarter * 90 + 76})")
    d.write("campaign/marker")


if __name__ == "__main__":
    for number, colors in enumerate(SKIES, 1):
        sky(number, *colors)
    pad("pad", OPEN, 6, True)
    pad("pad_locked", SHUT, 6, False)
    pad("boss_pad", BOSS, 8, True)
    pad("boss_pad_locked", Tone("#C898A8", "#6E3450", "#240E22", "#A05A78"), 8, False)
    boss_shade()
    ways()
    black_hole()
    marker()
