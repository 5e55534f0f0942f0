"""Boomerang: the icon, its body, and the blades that it spreads."""
from pen import Drawing, flipped, mirrored
from skills.badge import ICE, STEEL, badge


def body(d):
    d.plate(mirrored([(0, -22, 5), (22, -6, 8), (38, 20, 2), (18, 9, 6), (0, 0, 6)]), STEEL, 1)
    edge = [(9, -16), (23, -6), (38, 20), (20, -1)]
    for side in (edge, flipped(edge)):
        d.plate(side, ICE, 0.6, radius=1)
    d.core(0, -10, 4, "#6FF3FF")


def main():
    d = badge()
    for radius in (30, 39):
        d.circle(0, 0, radius, "none", stroke="#6FF3FF", stroke_width=2.5, opacity=0.6, stroke_linecap="round",
                 stroke_dasharray=f"{radius * 1.5} 300", transform="rotate(82)")
    d.add('<g transform="rotate(35) scale(1.08)">')
    body(d)
    d.add("</g>")
    d.write("skill_icons/Boomerang")
    d = Drawing(84, 56)
    body(d)
    d.write("skills/boomerang/body")
    d = Drawing(124)
    for angle in (0, 120, 240):
        d.path("M0 -56A56 56 0 0 1 54 14Q44 -34 -6 -42Z", d.linear([("#FFFFFF", 1), ("#FFFFFF", 0.1)], 0, 0, 1, 1),
               transform=f"rotate({angle})")
    d.write("skills/boomerang/blades")


if __name__ == "__main__":
    main()
