#!/usr/bin/env python3
"""The deadly chain, the missile hive, and the player's drones in enemy colours (traps/hostile/NAME/PART)."""
import math

from bosses import draw_boss
from drones import BODIES
from pen import Drawing, Tone, mirrored, ring
from rewards.drone_art import DRONES, saw, whole
from rewards.token_art import Group, craft

HOSTILE = Tone("#FFB0A0", "#B01E34", "#24060F", "#FFC83C")
SPINNING = Tone("#FFD08A", "#B8501A", "#2A0E06", "#FF4A2C")
IRON = Tone("#E4E9F7", "#5E6482", "#14162A", "#FF4A2C")


def drones():
    for name, body, tone in [(name, name, HOSTILE) for name in BODIES] + [("vortex", "ripsaw", SPINNING)]:
        index, wing, weapon, weapons = BODIES[body]
        rows = DRONES[index]
        parts = [("wing", wing, "both", rows["wing"]), ("weapon", weapon, weapons, rows["weapon"]), ("body", (0, 0), "one", rows["body"])]
        draw_boss(name, 110, tone, 1.3, [(*part[:3], [IRON, *part[3]] if part[0] == "weapon" else part[3]) for part in parts], "traps/hostile", 3)
        icon = Drawing(110)
        with Group(icon, scale=-1):
            craft(icon, tone, whole(rows))
        icon.write(f"traps/{name}")


def blade():
    d = Drawing(96)
    d.glow(0, 0, 48, IRON.accent, 0.8)
    d.plate(saw(0, 0, 40), IRON, 1.2, 0.4, 0.4)
    d.band(20, 8, HOSTILE, 0.8)
    d.core(0, 0, 7, IRON.accent)
    d.write("traps/hostile/blade")


def shots():
    d = Drawing(60, 40)
    crest = "M-23 10Q0 -30 23 10Q0 -2 -23 10Z"
    d.aura(crest, IRON.accent, 3, 0.9)
    d.path(crest, d.linear(["#FFFFFF", "#FF8A3C", "#FF5A7A"]), stroke="#2A0618", stroke_width=1.2)
    d.write("traps/hostile/wave")

    d = Drawing(44, 64, solid=1)  # one tile of a beam
    across = d.linear([("#FF3A1C", 0), ("#FF3A1C", 0.7), "#FF8A3C", "#FFFFFF", "#FF8A3C", ("#FF3A1C", 0.7), ("#FF3A1C", 0)], 0, 0, 1, 0)
    d.add(f'<rect x="-22" y="-32" width="44" height="64" fill="{across}"/>')
    d.path("M0 -32Q12 -16 0 0Q-12 16 0 32", stroke="#FFFFFF", stroke_width=1.6, opacity=0.7)
    d.write("traps/hostile/beam")

    d = Drawing(40, 56)
    d.glow(0, 0, 17, IRON.accent, 0.8, 1.5)
    d.plate(mirrored([(0, 4), (5, 4), (13, 19, 0.5), (0, 15)]), HOSTILE, 0.7, 0, 0.6)
    d.plate(mirrored([(0, -21, 1), (6.5, -9, 4), (5.5, 16, 1), (0, 16)]), SPINNING, 0.7, 0.45)
    d.lamp(mirrored([(0, -19), (4.5, -9), (0, -9)]), "#FFFFFF", 1)
    d.write("traps/hive_missile")


def joint(d, x=0, y=0):
    d.plate([(x + px, y + py) for px, py in ring(6, 23, 0, 14)], IRON, 1, 0.15, 0.8)
    d.core(x, y, 7, IRON.accent)


def chain():
    d = Drawing(52)
    joint(d)
    d.write("traps/chain_joint")

    d = Drawing(34, 48, solid=1)  # one tile of the line, which tints it
    haze = d.linear([("#FF3A1C", 0), ("#FF3A1C", 0.85), ("#FF3A1C", 0)], 0, 0, 1, 0)
    d.add(f'<rect x="-17" y="-24" width="34" height="48" fill="{haze}"/>')
    for side in (7, -7):
        d.path(f"M0 -24Q{side * 2} -12 0 0Q{-side * 2} 12 0 24", stroke="#FFD9C0", stroke_width=1.8)
    d.path("M0 -24V24", stroke="#FFFFFF", stroke_width=4)
    d.write("traps/chain_link")

    d, corners = Drawing(132), ((-40, -28), (40, -28), (0, 40))
    outline = "M" + "L".join(f"{x} {y}" for x, y in corners) + "Z"
    d.path(outline, stroke=IRON.accent, stroke_width=12, filter=d.blur(3))
    d.path(outline, stroke="#FFD9C0", stroke_width=4)
    for corner in corners:
        joint(d, *corner)
    d.write("traps/chain")


def core(d):
    d.plate(ring(6, 40), HOSTILE, 1.3, -0.1, 3)
    d.plate(ring(6, 24, 30), IRON, 1, 0.1, 2)
    for x, y, *_ in ring(6, 31):
        d.circle(x, y, 3, HOSTILE.accent)
    d.core(0, 0, 10, IRON.accent)


def hive():
    d = Drawing(88)
    core(d)
    d.write("traps/hive_core")

    d = Drawing(210)
    d.circle(0, 0, 100, d.radial([("#FF6A2C", 0), ("#FF6A2C", 0.05, 0.7), ("#FF6A2C", 0.3)]), stroke="#FF8A3C", stroke_width=1.6, stroke_opacity=0.7)
    d.write("traps/hive_field")

    d = Drawing(140)
    missile = mirrored([(0, -68, 1), (6, -56, 3), (6, -44), (11, -36), (0, -38)])
    for turn in map(math.radians, range(0, 360, 45)):
        d.plate([(x * math.cos(turn) - y * math.sin(turn), x * math.sin(turn) + y * math.cos(turn)) for x, y, *_ in missile], SPINNING, 1, 0.2, 1)
    core(d)
    d.write("traps/hive")


for draw in (drones, blade, shots, chain, hive):
    draw()
