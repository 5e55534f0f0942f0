"""Heavy cannon: the icon, the ball, and the arms and heart of the black hole."""
import math

from pen import Drawing
from skills.badge import ICE, STEEL, badge


def swirl(d, radius, color):
    for arm in range(5):
        def edge(lead):
            return [(radius * (0.25 + 0.75 * t) * math.cos(a), radius * (0.25 + 0.75 * t) * math.sin(a), 9)
                    for t in (i / 12 for i in range(13))
                    for a in [arm * 2 * math.pi / 5 + 2.6 * t + lead * (1 - t)]]
        d.path(edge(0) + edge(0.75)[::-1], color, opacity=0.6, filter=d.blur(radius / 70))


def heart(d, radius, color):
    d.circle(0, 0, radius, "none", stroke=color, stroke_width=radius / 3, filter=d.blur(radius / 6))
    d.circle(0, 0, radius, "#050418", stroke="#E8FBFF", stroke_width=radius / 10)


def main():
    d = badge()
    d.add('<g transform="translate(13 -13)">')
    swirl(d, 32, "#6FF3FF")
    heart(d, 11, "#6FF3FF")
    d.add('</g><g transform="translate(-16 16) rotate(45)">')
    d.plate([(-9, -16), (9, -16), (11, 12), (-11, 12)], STEEL, 1)
    d.plate([(-13, -21), (13, -21), (13, -12), (-13, -12)], ICE, 1)
    d.plate([(-16, 4), (16, 4), (12, 22), (-12, 22)], STEEL, 1, -0.2, 4)
    d.core(0, 12, 4, "#6FF3FF")
    d.add("</g>")
    d.write("skill_icons/HeavyCannon")
    d = Drawing(200)
    swirl(d, 96, "#FFFFFF")
    d.write("skills/heavy_cannon/swirl")
    d = Drawing(72)
    heart(d, 22, "#FFFFFF")
    d.write("skills/heavy_cannon/heart")


if __name__ == "__main__":
    main()
