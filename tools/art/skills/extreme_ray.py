"""Extreme ray: the icon, and a length of the ray that repeats."""
from pen import Drawing
from skills.badge import STEEL, badge


def main():
    d = badge()
    for angle, width, length in ((-38, 3.5, 54), (38, 3.5, 54), (0, 8, 68)):
        d.add(f'<g transform="translate(0 24) rotate({angle})">')
        d.lamp([(-width / 2, 0), (-width, -length), (width, -length), (width / 2, 0)], "#6FF3FF", 3, 2)
        d.add("</g>")
    d.plate([(-19, 22), (19, 22), (11, 39), (-11, 39)], STEEL, 1, radius=3)
    d.core(0, 22, 8, "#6FF3FF")
    d.write("skill_icons/ExtremeRay")
    d = Drawing(64, 128, solid=1)
    across = d.linear([("#FFFFFF", alpha) for alpha in (0, 0.3, 0.55, 0.3, 0)], 0, 0, 1, 0)
    d.path("M-32 -64H32V64H-32Z", across)
    for x, y in ((-17, -34), (13, -10), (-6, 30), (21, 32)):
        d.glow(x, y, 4, "#FFFFFF", 1, 7)
    d.write("skills/extreme_ray/flow")


if __name__ == "__main__":
    main()
