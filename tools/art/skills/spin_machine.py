"""Spin machine: the icon, and its two kinds of rotor."""
from pen import Drawing, ring
from skills.badge import ICE, STEEL, badge


def rotor(d, blades):
    for i in range(blades):
        d.add(f'<g transform="rotate({360 * i / blades:.0f})">')
        d.plate([(-8, -8), (-12, -24, 8), (10, -38, 0.5), (5, -24, 5), (10, -8)], ICE, 0.9, 0.25)
        d.add("</g>")
    d.plate(ring(6, 15), STEEL, 1)
    d.core(0, 0, 5, "#6FF3FF")


def main():
    d = badge()
    d.circle(0, 0, 27, "none", stroke="#6FF3FF", stroke_width=3, opacity=0.6)
    for x, y in ring(3, 24):
        d.add(f'<g transform="translate({x:.1f} {y:.1f}) scale(0.56)">')
        rotor(d, 6)
        d.add("</g>")
    d.write("skill_icons/SpinMachine")
    for name, blades in (("saw", 6), ("star", 3)):
        d = Drawing(84)
        d.circle(0, 0, 40, d.radial([("#FFFFFF", 0, 0.5), ("#FFFFFF", 0.3, 0.92), ("#FFFFFF", 0, 1)]))
        rotor(d, blades)
        d.write(f"skills/spin_machine/{name}")


if __name__ == "__main__":
    main()
