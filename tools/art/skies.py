#!/usr/bin/env python3
"""The skies of the campaign, boss mode and the rescue, and what drifts in them (decor/NAME)."""
import random

from pen import Drawing, Tone, mirrored, mix, ring
from space import planet, sky

# The ground, three colours of cloud, two of the bright threads.
PALETTES = {
    "glacier": ("#071226", "#1E5A9A", "#3F7FA8", "#2A3A9A", "#BFE8FF", "#8FB8FF"),
    "verdant": ("#050F10", "#144E30", "#2E5A24", "#104C5C", "#B8FF9A", "#7FFFD0"),
    "dunes": ("#140E0C", "#7A5424", "#6A3A2A", "#3A3058", "#FFD9A0", "#E0A878"),
    "citadel": ("#0A0C18", "#2E3A66", "#22506A", "#40306E", "#9FB4E8", "#7FD8E8"),
    "eclipse": ("#0E0510", "#5A1430", "#38104A", "#701E22", "#E0607A", "#A860D0"),
    "rift": ("#07061C", "#30209A", "#6A1E9A", "#10488A", "#A88AFF", "#60C8FF"),
    "graveyard": ("#0A0E10", "#34484A", "#4A4A30", "#24304A", "#A8C8B8", "#C8C090"),
    "beacon": ("#0A0A22", "#7A3A6A", "#1E5A8A", "#8A5A4A", "#FFC0D0", "#9FE0FF"),
}
STEEL = Tone("#8E9AC0", "#3C4668", "#0C1024", "#5FC8E0")
HULL = Tone("#8A9CB4", "#34465C", "#0A1020", "#C8A060")
ICE = Tone("#D8F0FF", "#4E86C0", "#10244E", "#FFFFFF")
STONE = Tone("#C8A880", "#6A5038", "#1C120C", "#E0B060")
OBSIDIAN = Tone("#B07090", "#38203E", "#0C0612", "#D04A70")
PRISM = Tone("#C0B0FF", "#5040B0", "#140C40", "#80D8FF")


def look(index, ground, one, two, three, thread_one, thread_two):
    dice = random.Random(index)
    seed = 70 + index * 13
    return dict(
        ground=[ground, mix(ground, one, 0.12), ground, ground],
        clouds=[(one, 0.75, 2 + index % 3, 5, seed, 1.0), (two, 0.55, 4, 4 + index % 4, seed + 3, 1.3), (three, 0.5, 5, 5, seed + 5, 1.2)],
        threads=[(thread_one, 0.2, 3, 3 + index % 3, seed + 7), (thread_two, 0.16, 4, 6, seed + 9)],
        lights=[(side * dice.uniform(140, 240), y, 340, color, 0.4)
                for side, y, color in zip((1, -1, 1) if index % 2 else (-1, 1, -1), (-360, 40, 430), (one, two, three))])


def crystal(name, tone, seed, count):
    """A cluster of shards that grow from one point."""
    dice, d = random.Random(seed), Drawing(200, scale=1)
    for i in range(count):
        length, width = dice.uniform(55, 92), dice.uniform(11, 19)
        d.add(f'<g transform="rotate({360 * i / count + dice.uniform(-22, 22):.0f})">')
        d.plate(mirrored([(0, -length), (width, -length * 0.68), (width * 0.6, 8), (0, 14)]), tone, 1.2, -0.1, 1)
        d.path([(0, -length, 0), (width, -length * 0.68, 0), (width * 0.6, 8, 0), (0, 14, 0)], tone.deep, opacity=0.45)
        d.add("</g>")
    d.write(f"decor/{name}")


def spore():
    d = Drawing(180, scale=1)
    d.glow(0, -20, 80, "#5ACF8A", 0.4)
    for x in (-28, -14, 0, 14, 28):
        d.path(f"M{x} -6q{-14 + x / 3:.0f} 24 0 44t{x / 3:.0f} 42", stroke="#7FD8A8", stroke_width=2.0, opacity=0.5, stroke_linecap="round")
    d.path("M-46 -6C-50 -76 50 -76 46 -6Q0 -20 -46 -6Z", d.linear([("#A8F0C0", 0.8), ("#1F7A5A", 0.45)]), stroke="#B8F8D0", stroke_width=1.4)
    for x in (-22, 0, 22):
        d.path(f"M{x / 3:.0f} -56Q{x * 1.2:.0f} -40 {x * 1.2:.0f} -13", stroke="#D0FFE0", stroke_width=1.0, opacity=0.4)
    d.write("decor/spore")


def wreck(name, seed):
    """A torn piece of a great hull, its ribs bare."""
    dice, d = random.Random(seed), Drawing(240, 340, scale=1)
    for x in (-44, -14, 18, 46):
        d.plate([(x - 4, 20), (x + 4, 20), (x + 3, dice.uniform(110, 160)), (x - 3, dice.uniform(100, 150))], HULL, 1, -0.5)
    d.plate([(-52, 96), (54, 86), (54, 94), (-52, 104)], HULL, 1, -0.5)
    tear = [(x, dice.uniform(20, 85), 0) for x in range(66, -67, -22)]
    d.plate([(-dice.uniform(8, 40), -158), (dice.uniform(8, 40), -150), (70, -60), *tear, (-72, -70)], HULL, 1.6, -0.2)
    d.plate([(66, -40), (dice.uniform(96, 116), 10), (100, 52), (66, 20)], HULL, 1.2, -0.4)
    d.plate([(-18, -110), (18, -110), (26, -10), (-26, -4)], HULL, 1.2, 0.05)
    for y in (-62, -24, 12):
        d.groove([(-62, y), (62, y - 4)], HULL, 1.6)
    d.write(f"decor/{name}")


def wheel(name, tone, spokes):
    d = Drawing(420, scale=1)
    for i in range(spokes):
        d.add(f'<g transform="rotate({360 * i / spokes:.0f})">')
        d.plate([(-7, -170), (7, -170), (10, -30), (-10, -30)], tone, 1.2, -0.45)
        d.add("</g>")
    d.band(168, 26, tone)
    for i in range(spokes * 2):
        d.add(f'<g transform="rotate({180 * i / spokes:.0f})">')
        d.plate([(-22, -194), (22, -194), (17, -146), (-17, -146)], tone, 1.3, -0.15)
        d.lamp([(-9, -172), (9, -172), (9, -168), (-9, -168)], tone.accent)
        d.add("</g>")
    d.plate(ring(spokes * 2, 52), tone, 1.6, -0.1)
    d.plate(ring(spokes * 2, 26), tone, 1.2, -0.6)
    d.write(f"decor/{name}")


def building(name, seed):
    """A stretch of an orbital city: blocks along a spine."""
    dice, d = random.Random(seed), Drawing(340, 900, scale=1)
    d.plate([(-20, -440), (20, -440), (20, 440), (-20, 440)], STEEL, 1.4, -0.55)
    for y in range(-400, 380, 130):
        left, right, height = dice.uniform(50, 160), dice.uniform(50, 160), dice.uniform(70, 108)
        d.plate([(-left + 16, y), (right - 16, y), (right, y + 16), (right, y + height), (-left, y + height), (-left, y + 16)], STEEL, 1.4, -0.35)
        d.plate([(-34, y + 10), (34, y + 10), (34, y + height - 12), (-34, y + height - 12)], STEEL, 1.1, -0.1)
        for x in range(int(-left) + 14, int(right) - 16, 14):
            for row in (30, 48):
                if abs(x + 3) > 42 and dice.random() < 0.55:
                    d.add(f'<rect x="{x}" y="{y + row}" width="7" height="4" fill="{STEEL.accent}" opacity="{dice.uniform(0.3, 0.9):.2f}"/>')
    d.write(f"decor/{name}")


def wall():
    """One piece of a canyon's left side; pieces overlap a little."""
    dice, d = random.Random(4), Drawing(300, 800, scale=1)
    for reach, shade in ((135, -0.65), (85, -0.4), (30, -0.2)):
        edge = [(reach - dice.uniform(0, 60), y, 6) for y in range(-330, 331, 55)]
        d.plate([(-148, -396), (reach - 110, -392), *edge, (reach - 110, 392), (-148, 396)], STONE, 1.2, shade)
    d.write("decor/wall")


def obelisk():
    d = Drawing(160, 420, scale=1)
    d.plate(mirrored([(0, -204), (44, -120), (30, 130), (0, 204)]), OBSIDIAN, 1.6, -0.15, 1)
    d.path([(0, -204, 0), (44, -120, 0), (30, 130, 0), (0, 204, 0)], OBSIDIAN.deep, opacity=0.55)
    for y in range(-100, 120, 44):
        d.lamp([(0, y - 9), (6, y), (0, y + 9), (-6, y)], OBSIDIAN.accent)
    d.write("decor/obelisk")


def satellite():
    d = Drawing(240, 120, scale=1)
    d.plate([(-110, -3), (110, -3), (110, 3), (-110, 3)], STEEL, 1, -0.3)
    for x in (-112, -70, 32, 74):
        d.plate([(x, -26), (x + 38, -26), (x + 38, 26), (x, 26)], Tone("#8FB0E8", "#24408A", "#0A1238", "#FFFFFF"), 1.1, -0.2)
        d.groove([(x + 2, 0), (x + 36, 0)], STEEL)
    d.plate(mirrored([(0, -50), (10, -34), (20, -26), (20, 30), (0, 42)]), STEEL, 1.3, 0.1)
    d.core(0, 0, 5, STEEL.accent)
    d.write("decor/satellite")


def main():
    for index, (name, colors) in enumerate(PALETTES.items()):
        sky(name, look(index, *colors))
    planet("planet_eclipse", 460, Tone("#40202E", "#1A0C18", "#06030A", "#FFFFFF"), 5, False, "#FF5A6A")
    planet("planet_verdant", 400, Tone("#D0F0A0", "#3F8A4A", "#0C3440", "#FFFFFF"), 27, False, "#9FF0B0")
    crystal("ice1", ICE, 1, 5)
    crystal("ice2", ICE, 2, 3)
    crystal("prism", PRISM, 3, 2)
    wreck("wreck1", 1)
    wreck("wreck2", 8)
    wheel("station", STEEL, 4)
    wheel("gate", PRISM, 3)
    building("city1", 1)
    building("city2", 2)
    for draw in (spore, wall, obelisk, satellite):
        draw()


if __name__ == "__main__":
    main()
