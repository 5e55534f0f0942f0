"""The big gun: its icons, the model in the character's hands, and its shells."""
from pen import Drawing, mirrored
from skills.badge import EVOLVED, STEEL, badge


def icon(name, kind, tone):
    d = badge(kind)
    d.add('<g transform="rotate(-32)">')
    d.plate([(-24, 10), (-11, 10), (-15, 32, 3), (-27, 32, 3)], tone, light=-0.45)
    if kind == "evolved":
        d.plate([(-26, -14), (-20, -33), (2, -14)], tone, light=-0.2)
    d.plate([(-8, -12), (22, -13), (22, 13), (-8, 12)], tone, light=-0.3)
    d.plate([(-41, -8, 6), (-32, -18, 5), (-3, -18), (-3, 16), (-36, 16, 7)], tone)
    d.plate([(15, -14), (21, -21), (31, -21), (31, 21), (21, 21), (15, 14)], tone, light=0.1)
    for x in (1, 8):
        d.lamp([(x, -9), (x + 3, -9), (x + 3, 9), (x, 9)], tone.accent, 1.5)
    d.core(-20, -1, 6.5, tone.accent)
    d.core(35, 0, 8, tone.accent)
    d.add("</g>")
    d.write(f"skill_icons/{name}")


def shell(name, color, rings):
    d = Drawing(84)
    d.glow(0, 0, 41, color, 0.9)
    d.circle(0, 0, 19, d.radial([("#FFFFFF", 0.95), ("#FFFFFF", 0.8, 0.3), (color, 0.45, 0.7), (color, 0.8)]))
    for turn in rings:
        d.add(f'<ellipse rx="31" ry="10" fill="none" stroke="{color}" stroke-width="2.4" opacity="0.85" transform="rotate({turn})"/>')
    d.write(f"skills/big_gun/{name}")


def main():
    icon("BigGun", "active", STEEL)
    icon("BigGunEvolved", "evolved", EVOLVED)
    d = Drawing(40, 104)
    d.plate(mirrored([(0, -38), (6.5, -38), (6.5, -10), (0, -10)]), STEEL, 1, light=-0.35)
    d.plate(mirrored([(0, -47), (11, -47), (11, -38), (7, -33), (0, -33)]), STEEL, 1)
    d.plate(mirrored([(0, -22), (9, -22), (12, -14), (11, 6), (0, 11)]), STEEL, 1)
    d.core(0, -8, 4, STEEL.accent)
    d.write("skills/big_gun/model")
    shell("shell", "#6FD0FF", [0])
    shell("shell_evolved", "#A78BFF", [0, 60, 120])


if __name__ == "__main__":
    main()
