"""The hi-tech gun: its icons, the model in the character's hands, and its bullets."""
from pen import Drawing, mirrored
from skills.badge import EVOLVED, STEEL, badge


def icon(name, kind, tone):
    d = badge(kind)
    d.add('<g transform="rotate(-28)">')
    d.plate([(-24, 4), (-10, 4), (-15, 30, 3), (-29, 30, 3)], tone, light=-0.4)
    for y in (-12, -2) if kind == "evolved" else (-8,):
        d.plate([(8, y - 4), (41, y - 3), (41, y + 4), (8, y + 5)], tone, light=-0.2)
        d.core(42, y + 0.5, 3.4, tone.accent)
    d.plate([(-39, -10, 4), (-26, -19), (14, -19), (23, -10), (18, 7), (-35, 8, 4)], tone)
    d.lamp([(-20, -10), (11, -10), (8, -3), (-23, -3)], tone.accent)
    d.add("</g>")
    d.write(f"skill_icons/{name}")


def bullet(name, color, half):
    d = Drawing(30, 64)
    d.aura(mirrored(half), color, 3, 0.8)
    d.path(mirrored(half), d.linear([("#FFFFFF", 0.95), (color, 0.7, 0.4), (color, 0)]))
    d.path(mirrored([(0, -22), (2.2, -13), (0, 14)]), "#FFFFFF")
    d.write(f"skills/hitech_gun/{name}")


def main():
    icon("HitechGun", "active", STEEL)
    icon("HitechGunEvolved", "evolved", EVOLVED)
    d = Drawing(28, 84)
    d.plate(mirrored([(0, -38), (3.2, -38), (3.8, -12), (0, -12)]), STEEL, 1, light=-0.3, radius=1)
    d.plate(mirrored([(0, -24), (5, -22), (7.5, -10), (6, 6), (0, 9)]), STEEL, 1)
    d.lamp(mirrored([(0, -18), (1.8, -17), (1.8, -3), (0, -2)]), STEEL.accent, 1.6)
    d.write("skills/hitech_gun/model")
    bullet("bullet", "#6FF3FF", [(0, -27, 3), (6, -15, 4), (0, 29)])
    bullet("bullet_evolved", "#A78BFF", [(0, -29, 1), (11, -8, 1), (4, -11, 1), (0, 30)])


if __name__ == "__main__":
    main()
