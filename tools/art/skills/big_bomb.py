"""Big bomb: the icon, the bomb, and the rings of its marker."""
from pen import Drawing, ring
from skills.badge import ICE, STEEL, badge


def bomb(d):
    d.plate(ring(6, 40, inner=22), ICE, 1, radius=2.5)
    d.plate(ring(12, 28), STEEL, 1.2, radius=7)
    d.circle(0, 0, 16, "#0B1A45", stroke="#DFFBFF", stroke_width=1.5)
    d.core(0, 0, 9, "#6FF3FF")


def main():
    d = badge()
    bomb(d)
    d.write("skill_icons/BigBomb")
    d = Drawing(88)
    bomb(d)
    d.write("skills/big_bomb/bomb")
    d = Drawing(204)
    d.circle(0, 0, 98, "none", stroke="#FFFFFF", stroke_width=3, stroke_dasharray="80 22.6")
    d.write("skills/big_bomb/zone")
    d = Drawing(140)
    d.circle(0, 0, 58, "none", stroke="#FFFFFF", stroke_width=7, stroke_dasharray="4 26.37")
    d.write("skills/big_bomb/ticks")
    d = Drawing(200)
    d.circle(0, 0, 98, d.radial([("#FFFFFF", 0.1), ("#FFFFFF", 0.35, 0.85), ("#FFFFFF", 1, 1)]))
    d.write("skills/big_bomb/disc")


if __name__ == "__main__":
    main()
