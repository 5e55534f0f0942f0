"""The plasma beam: its icons, and the forked gun in the character's hands."""
from pen import Drawing, flipped, mirrored
from skills.badge import EVOLVED, ICE, badge

PRONG = [(3.5, -46, 1), (8, -37), (10, -12), (4, -12)]


def gun(d, tone):
    d.lamp(mirrored([(0, -40), (1.3, -40), (1.3, -14), (0, -14)]), tone.accent, 2)
    for prong in (PRONG, flipped(PRONG)):
        d.plate(prong, tone, 0.9, light=-0.1, radius=1)
    d.plate(mirrored([(0, -19), (7, -17), (10, -8), (5, 8), (0, 10)]), tone, 0.9)
    d.core(0, -7, 3.2, tone.accent)


def icon(name, kind, tone, beams):
    d = badge(kind)
    d.add('<g transform="rotate(45)">')
    for x in beams:
        d.lamp([(x, -51 + abs(x) * 0.5), (x + 3, -34), (x, 2), (x - 3, -34)], tone.accent, 3.5)
    d.add('<g transform="translate(0 31) scale(1.45 1.1)">')
    gun(d, tone)
    d.add("</g></g>")
    d.write(f"skill_icons/{name}")


def main():
    icon("PlasmaBeam", "active", ICE, [0])
    icon("PlasmaBeamEvolved", "evolved", EVOLVED, [-22, -11, 0, 11, 22])
    d = Drawing(36, 104)
    gun(d, ICE)
    d.write("skills/plasma_beam/model")


if __name__ == "__main__":
    main()
