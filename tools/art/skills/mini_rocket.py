"""Mini rockets: the icon, the rocket, and the mark where it will land."""
from pen import Drawing, flipped, mirrored
from skills.badge import ICE, STEEL, badge


def rocket(d):
    fin = [(3, 2), (10, 13), (3, 11)]
    d.glow(0, 17, 7, "#6FF3FF", 1, 1.7)
    for side in (fin, flipped(fin)):
        d.plate(side, ICE, 0.7, radius=0.6)
    d.plate(mirrored([(0, -18, 1), (5, -8, 4), (4.4, 12, 1), (0, 12)]), STEEL, 0.7)
    d.lamp(mirrored([(0, -17), (3.8, -9), (0, -9)]), "#6FF3FF", 1)


def main():
    d = badge()
    for x, y, size in ((-22, -8, 1.05), (10, 24, 1.05), (6, -6, 1.75)):
        d.add(f'<g transform="translate({x} {y}) rotate(42) scale({size})">')
        rocket(d)
        d.add("</g>")
    d.write("skill_icons/MiniRocket")
    d = Drawing(26, 60)
    rocket(d)
    d.write("skills/mini_rocket/rocket")
    d = Drawing(100)
    d.circle(0, 0, 45, "none", stroke="#FFFFFF", stroke_width=3, stroke_dasharray="50.7 20", stroke_dashoffset=-10)
    d.path("M0 -48V-33M0 48V33M-48 0H-33M48 0H33", stroke="#FFFFFF", stroke_width=3)
    d.write("skills/mini_rocket/mark")


if __name__ == "__main__":
    main()
