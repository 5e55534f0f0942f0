#!/usr/bin/env python3
"""What equipment brings into a battle: launchers in three grades, their shots, the set's orb, the crate."""
from pen import GOLDEN, PLAYER, Drawing, Tone, mirrored, ring

GRADES = {"": PLAYER, "_legendary": Tone("#F0E0FF", "#9A7AF0", "#241458", "#8FF6FF"),
          "_immortal": Tone("#FFF6D8", "#E0B84E", "#4A3208", "#6FF3FF")}


def box(x, y, width, height):
    return [(x - width / 2, y), (x + width / 2, y), (x + width / 2, y + height), (x - width / 2, y + height)]


def cannon(d, tone):
    d.plate(box(0, -30, 10, 34), tone, 1, -0.35)
    d.plate(box(0, -33, 15, 8), tone, 1)
    d.plate(mirrored([(0, -8), (9, -8), (13, 4), (10, 20), (0, 25)]), tone, 1.1)
    d.core(0, 7, 3.5, tone.accent)


def rocket_pod(d, tone):
    for x in (-6, 6):
        d.lamp([(x, -27), (x + 4, -17), (x + 4, -10), (x - 4, -10), (x - 4, -17)], tone.accent, 1.5)
    d.plate(mirrored([(0, -13), (13, -13), (13, 10), (17, 22), (0, 17)]), tone, 1.1)
    d.groove([(0, -11), (0, 14)], tone)
    d.groove([(-11, 0), (11, 0)], tone)


def gun(d, tone):
    for x, top in ((-6, -24), (6, -24), (0, -30)):
        d.plate(box(x, top, 4.5, 30), tone, 0.8, -0.3, 1)
    d.plate(box(0, -17, 19, 5), tone, 0.9)
    d.plate([(x, y + 9) for x, y in ring(6, 14, 30)], tone, 1.1)
    d.core(0, 9, 3.5, tone.accent)


def bomb(suffix, tone):
    d = Drawing(52, 80)
    d.plate(mirrored([(0, -24), (16, -36), (15, -18), (0, -6)]), tone, 1, -0.3)
    d.plate(mirrored([(0, -22), (8, -18, 6), (16, 8, 12), (9, 30, 8), (0, 35)]), tone, 1.2)
    d.lamp(box(0, 6, 26, 4), tone.accent)
    d.write(f"gear/bomb{suffix}")


def main():
    for suffix, tone in GRADES.items():
        for draw in (cannon, rocket_pod, gun):
            d = Drawing(48, 76)
            draw(d, tone)
            d.crop((0, 0))
            d.write(f"gear/{draw.__name__}{suffix}/body")
        bomb(suffix, tone)

    d = Drawing(28, 52)
    d.glow(0, 16, 9, PLAYER.accent)
    d.plate(mirrored([(0, 0), (11, 16), (0, 12)]), PLAYER, 0.8, -0.3, 1)
    d.plate(mirrored([(0, -23), (5, -12, 5), (5, 13), (0, 13)]), PLAYER, 0.9, 0.2)
    d.lamp(box(0, -10, 8, 3), PLAYER.accent, 1.2)
    d.write("gear/rocket")

    d = Drawing(64)
    d.glow(0, 0, 31, "#5AB8FF", 0.9)
    d.plate(ring(6, 21, 0, 8), Tone("#FFFFFF", "#9FDCFF", "#2A66C0", "#FFFFFF"), 1, 0, 0.5)
    d.core(0, 0, 7, "#8FE4FF")
    d.write("gear/orb")

    d = Drawing(132)
    d.circle(0, 0, 62, d.radial([("#4A8CFF", 0.0), ("#4A8CFF", 0.06, 0.6), ("#8FC4FF", 0.4)]))
    corners = ring(6, 62)
    d.path(corners, stroke="#A8D4FF", stroke_width=1.8, opacity=0.9)
    d.path(ring(6, 54, 30), stroke="#7FA6FF", stroke_width=1.0, opacity=0.45)
    for x, y in corners:
        d.circle(x * 0.98, y * 0.98, 2.6, "#E8F1FF")
    d.write("gear/virtual_shield")

    d = Drawing(120)
    d.circle(0, 0, 44, "none", stroke=PLAYER.accent, stroke_width=3, stroke_dasharray="46 23.1")
    for x, y in ring(4, 1):
        d.path([(x * 30, y * 30), (x * 56, y * 56), (x * 56 + y * 0.1, y * 56 + x * 0.1)], stroke="#E8F1FF", stroke_width=3.0)
    d.write("gear/target")

    d = Drawing(84)
    d.plate(box(0, -30, 60, 60), Tone("#C8FFDC", "#2E9A68", "#0A3024", "#6CFF9A"), 1.4, -0.1, 6)
    for x, y in ring(4, 34, 45):
        d.plate(box(x, y - 9, 18, 18), GOLDEN, 1, 0, 3)
    d.lamp(ring(4, 17, 0, 6), "#B8FFD0", 3)
    d.write("gear/crate")


if __name__ == "__main__":
    main()
