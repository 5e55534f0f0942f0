"""The power glove: its icons, and the gauntlet on the character's hands."""
from pen import Drawing, mirrored, ring
from skills.badge import EVOLVED, STEEL, badge


def fist(d, tone, edge):
    d.plate(mirrored([(0, 14), (15, 14), (18, 36, 3), (0, 36)]), tone, edge, light=-0.4)
    d.plate([(-19, -6), (-30, -4, 5), (-29, 8, 5), (-16, 19)], tone, edge, light=-0.2)
    for i, top in enumerate((-27, -31, -29, -24)):
        x = -21 + i * 10.5
        d.plate([(x, top, 4), (x + 10.5, top, 4), (x + 10.5, -8), (x, -8)], tone, edge)
    d.plate(mirrored([(0, -14), (21, -12), (21, 6), (13, 20), (0, 20)]), tone, edge)
    d.core(0, 2, 7, tone.accent)
    d.lamp(mirrored([(0, 26), (11, 26), (11.5, 29.5), (0, 29.5)]), tone.accent, 1.5)


def icon(name, kind, tone, rays):
    d = badge(kind)
    d.path(ring(rays, 49, 12, 24), d.radial([(tone.accent, 0.9), (tone.accent, 0.25)]))
    d.add('<g transform="rotate(22) scale(0.95)">')
    fist(d, tone, 1.4)
    d.add("</g>")
    d.write(f"skill_icons/{name}")


def main():
    icon("PowerGlove", "active", STEEL, 6)
    icon("PowerGloveEvolved", "evolved", EVOLVED, 14)
    d = Drawing(72, 84)
    fist(d, STEEL, 2.2)
    d.write("skills/power_glove/model", zoom=0.4)


if __name__ == "__main__":
    main()
