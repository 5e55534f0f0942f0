#!/usr/bin/env python3
"""The prize wheels: a disc of fourteen slots for each, and the rim, lamps, hub and pointer that they share."""
import math

from icons import BLUE, GOLD, GREEN, ORANGE, PURPLE, RED, STEEL, Icon, bar
from pen import Drawing, Tone, mirrored, mix, ring

SLOTS, RADIUS, LAMPS, LAMP_RADIUS = 14, 276, 28, 294
STEP = 360 / SLOTS
PINK = Tone("#FFE0F4", "#F04FB8", "#6A0E58", "#FFFFFF")
INDIGO = Tone("#C8D0FF", "#4A48D8", "#140E52", "#FFFFFF")
TEAL = Tone("#D8FFF6", "#18B8B0", "#06404E", "#FFFFFF")


def at(degrees, radius):
    """Clockwise from the top."""
    return radius * math.sin(math.radians(degrees)), -radius * math.cos(math.radians(degrees))


def wedge(slot, inner=0, outer=RADIUS):
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = (at((slot + side / 2) * STEP, r) for side, r in
                                              ((-1, inner), (-1, outer), (1, outer), (1, inner)))
    return (f"M{ax:.2f} {ay:.2f}L{bx:.2f} {by:.2f}A{outer} {outer} 0 0 1 {cx:.2f} {cy:.2f}L{dx:.2f} {dy:.2f}"
            f"A{inner} {inner} 0 0 0 {ax:.2f} {ay:.2f}Z")


def face(name, tones, jackpots):
    """The slots take the tones in turn; the rarest are golden."""
    d = Drawing(2 * RADIUS + 4, scale=1.25)
    for slot in range(SLOTS):
        tone = GOLD if slot in jackpots else tones[slot % len(tones)]
        shades = [mix(tone.deep, "#050618", 0.6), (tone.body, 1, 0.34), (mix(tone.body, tone.deep, 0.45), 1, 0.74),
                  mix(tone.body, tone.light, 0.15)]
        d.path(wedge(slot), d.linear(shades, 0, 0, *at(slot * STEP, RADIUS), True))
        d.circle(*at(slot * STEP, 222), 41, mix(tone.deep, "#050618", 0.45), opacity=0.7, filter=d.blur(5))
        d.path(wedge(slot, RADIUS - 9), tone.light, opacity=0.35)
        for radius, size in ((128, 8), (106, 5)):
            x, y = at(slot * STEP, radius)
            d.path(ring(4, size, slot * STEP, size * 0.3), tone.light, opacity=0.6, transform=f"translate({x:.1f} {y:.1f})")
    for slot in range(SLOTS):
        x, y = at((slot + 0.5) * STEP, RADIUS)
        for color, width in (("#1A0E30", 5.5), ("#FFE9A0", 2.2)):
            d.path(f"M0 0L{x:.1f} {y:.1f}", stroke=color, stroke_width=width, opacity=0.85)
        x, y = at((slot + 0.5) * STEP, RADIUS - 13)
        d.circle(x, y, 7.5, "#1A0E30", opacity=0.7)
        d.circle(x, y, 6, d.radial(["#FFFFFF", GOLD.body, GOLD.deep], 0.4, 0.35, 0.7))
    d.write(f"spin/disc_{name}")


def rim():
    """What stands still above the disc: its shadow and gloss, the rim with dark lamps, and the hub."""
    d = Drawing(644, scale=1.25)
    d.circle(0, 0, RADIUS + 2, d.radial([("#050618", 0, 0.92), ("#050618", 0.6, 1)]))
    d.path("M-262 -60A269 269 0 0 1 232 -136Q-20 -190 -262 -60Z", d.linear([("#FFFFFF", 0.17), ("#FFFFFF", 0)]))
    d.circle(0, 0, LAMP_RADIUS, "none", stroke="#1A0E30", stroke_width=48)
    d.circle(0, 0, LAMP_RADIUS, "none", stroke=d.linear(["#3A2C86", "#150F3E"]), stroke_width=30)
    d.band(LAMP_RADIUS + 17, 7, GOLD)
    d.band(LAMP_RADIUS - 16, 5, GOLD)
    for lamp in range(LAMPS):
        x, y = at(lamp * 360 / LAMPS, LAMP_RADIUS)
        d.circle(x, y, 9.5, d.linear([GOLD.light, GOLD.deep]))
        d.circle(x, y, 7, d.radial(["#E0B070", "#7A4A20"], 0.4, 0.35, 0.7))
    d.glow(0, 6, 130, "#050618", 1)
    d.plate(ring(SLOTS, 82, 0, 66), GOLD, radius=3)
    d.circle(0, 0, 58, d.radial(["#3C48B8", "#0B0E2C"], 0.5, 0.35, 0.7))
    d.band(58, 6, GOLD)
    d.write("spin/rim")


def lamps():
    """Every second lamp, lit."""
    d = Drawing(660, scale=0.75)
    for lamp in range(0, LAMPS, 2):
        x, y = at(lamp * 360 / LAMPS, LAMP_RADIUS)
        d.glow(x, y, 34, "#FFC860", 1)
        d.circle(x, y, 8, d.radial(["#FFFFFF", ("#FFFFFF", 1, 0.5), "#FFE080"]))
    d.write("spin/lamps")


def pointer():
    d = Drawing(96, 124)
    tip = mirrored([(0, -46, 18), (33, -40, 16), (33, -8, 14), (0, 54, 3)])
    d.path([(x, y + 5, r) for x, y, r in tip], "#050618", filter=d.blur(4), opacity=0.8)
    d.plate(tip, GOLD, 2)
    d.plate([(x * 0.68, (y + 12) * 0.68 - 12, r * 0.7) for x, y, r in tip], RED, 1.2)
    d.core(0, -20, 8, "#FFE14D")
    d.write("spin/pointer")


def win_light():
    """The slot under the pointer, lit."""
    d = Drawing(170, 240)
    d.corner = -85, -300
    d.aura(wedge(0, 84), "#FFC93C", 7, 0.3)
    d.path(wedge(0, 84), stroke="#FFFFFF", stroke_width=5, stroke_linejoin="round")
    d.write("spin/win_light")


def stand():
    d = Drawing(520, 190, scale=1)
    d.glow(0, 62, 258, "#6FF3FF", 0.6, 0.13)
    d.plate(mirrored([(0, -90), (96, -90), (150, 40), (0, 40)]), INDIGO, 2, -0.3)
    d.plate(mirrored([(0, 30), (196, 30, 8), (222, 66, 6), (0, 66)]), INDIGO, 2, -0.1)
    d.plate(bar(0, 30, 380, 9), GOLD)
    for x in range(-160, 161, 40):
        d.lamp(bar(x, 51, 20, 5), "#6FF3FF")
    d.write("spin/stand")


def calendar():
    """The chapter home's button for the daily rewards."""
    class HomeIcon(Icon):
        def write(self, _, zoom=2):
            super().write("chapter_home/" + self.name, zoom)

    i = HomeIcon("daily").piece(bar(0, 3, 48, 46, 0, 6), STEEL, 0.7).piece(bar(0, -14, 48, 13, 0, 4), RED)
    for x in (-12, 12):
        i.piece(bar(x, -22, 6, 12, 0, 3), GOLD)
    i.piece([(x, y + 10) for x, y in ring(5, 14.5, 0, 7)], GOLD, radius=1.2).shine(19, 20, 7).done()


if __name__ == "__main__":
    face("normal", [BLUE, INDIGO], {0})
    face("myth", [PURPLE, PINK], {13})
    face("bonus", [ORANGE, RED], {7})
    face("stone", [GREEN, TEAL], {7})
    face("equipment", [STEEL, INDIGO], {7})
    rim()
    lamps()
    pointer()
    win_light()
    stand()
    calendar()
