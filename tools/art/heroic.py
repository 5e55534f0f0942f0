#!/usr/bin/env python3
"""The heroic map's columns and floor, the leaderboards' medals, and the stand of boss mode's showroom."""
import math

from pen import Drawing, Tone, ring, smooth

STONE = Tone("#B8B4F0", "#4A4494", "#1A1646", "#6FF3FF")
MEDALS = [Tone("#FFF2B0", "#FFC93C", "#7A4A00", "#FFFFFF"), Tone("#FFFFFF", "#A8B8DC", "#3C4A78", "#FFFFFF"),
          Tone("#FFD8B0", "#D08A50", "#5A2C10", "#FFFFFF"), Tone("#7C8CC4", "#2C3A7A", "#121636", "#FFFFFF")]


def column():
    """A six-sided pillar seen from above at a slant, which fades into the depth. Its top is 190 above the picture's middle."""
    d = Drawing(280, 520)
    top = [(x, y - 190) for x, y in ((-136, 0), (-70, 58), (70, 58), (136, 0), (66, -52), (-66, -52))]
    for (x1, y1), (x2, y2), color in zip(top, top[1:], ("#3A3480", "#2A2466", "#181444")):
        side = [(x1, y1), (x2, y2), (x2 * 0.86, 258), (x1 * 0.86, 258)]
        d.path(smooth(side, 0), d.linear([(color, 1), (color, 0.95, 0.4), ("#0C0828", 0, 1)]))
        d.path(f"M{x1} {y1 + 26}L{x2} {y2 + 26}", stroke="#0C0828", stroke_width=5, opacity=0.7)
        d.path(f"M{x1} {y1 + 30}L{x2} {y2 + 30}", stroke="#B08CFF", stroke_width=2, opacity=0.8)
    for x, y in top[1:3]:
        d.path(smooth([(x - 1.5, y), (x + 1.5, y), (x * 0.86, 250)], 0), d.linear([("#9A94E8", 0.9), ("#9A94E8", 0)]))
    d.plate(top, STONE, 2.4, radius=5)
    d.path(smooth([(x * 0.78, (y + 190) * 0.76 - 190) for x, y in top], 5), d.radial(["#2E2878", "#161240"]), stroke="#8078D8", stroke_width=1.5)
    d.write("heroic/column")


def lights():
    """White, to be tinted by a stage's state."""
    d = Drawing(240, 110)
    d.add(f'<ellipse rx="86" ry="34" fill="{d.radial([("#FFFFFF", 0.1), ("#FFFFFF", 0.55)])}" stroke="#FFFFFF" stroke-width="4"/>')
    d.write("heroic/ring")
    d = Drawing(96)
    d.circle(0, 0, 42, d.linear(["#585858", "#242424"]), stroke="#FFFFFF", stroke_width=6)
    d.write("heroic/circle")
    d = Drawing(220, 320, scale=1)
    d.path("M-104 -158L104 -158L86 120A86 34 0 0 1 -86 120Z", d.linear([("#FFFFFF", 0), ("#FFFFFF", 0.18, 0.55), ("#FFFFFF", 0.6, 1)]))
    d.write("heroic/beam")


def floor():
    """Lines that meet at the map's horizon, 760 above the middle."""
    d = Drawing(720, 1600, scale=0.75, solid=1)
    paint = d.linear([("#B060FF", 0), ("#B060FF", 0.5, 0.35), ("#6F8CFF", 0.45, 1)], 0, -300, 0, 800, units=True)
    for lane in range(-6, 7):
        d.path(f"M{lane * 200 * 0.33 + 0.01:.2f} -300L{lane * 200 * 1.114:.2f} 800", stroke=paint, stroke_width=2.5)
    d.write("heroic/floor")


def medals():
    for rank, tone in enumerate(MEDALS, 1):
        d = Drawing(84)
        if rank < 4:
            d.plate(ring(12, 41, 0, 33), tone, 1.2, radius=1.5)
        d.plate(ring(6, 31 if rank < 4 else 36, 0), tone, 1.6, light=-0.4, radius=5)
        d.write(f"heroic/rank{rank}")


def boss_stand():
    d = Drawing(620, 220)
    d.glow(0, 0, 108, "#FF4F5E", 0.6, stretch=2.8)
    for radius, drop, fill, edge in ((270, 16, "#14061E", "#48143A"), (270, 0, d.radial(["#5A1438", "#240A2C"]), "#FF6A7A"), (200, 0, "none", "#B83458"),
                                     (120, 0, d.radial([("#FF8A5C", 0.7), ("#FF4F5E", 0.05)]), "#FF8A5C")):
        d.add(f'<ellipse cy="{drop}" rx="{radius}" ry="{radius * 0.27:.0f}" fill="{fill}" stroke="{edge}" stroke-width="3"/>')
    for lamp in range(20):
        d.circle(236 * math.cos(lamp * math.pi / 10), 64 * math.sin(lamp * math.pi / 10), 3.2, "#FFD8C8")
    d.write("heroic/boss_stand")


if __name__ == "__main__":
    column()
    lights()
    floor()
    medals()
    boss_stand()
