"""The character of a run, seen from above, and its boards. Bones point up from their joint."""
from pen import PLAYER, Drawing, Tone, flipped, mirrored

SUIT = Tone("#F2F7FF", "#B4C4E8", "#141C44", "#6FF3FF")
JOINTS = Tone("#8FA8E8", "#26388A", "#0A1030", "#6FF3FF")
BOARDS = {  # colours, and the right half of the outline
    "BlueSkateboard": (Tone("#9FD0FF", "#2A62E0", "#0B1A4A", "#6FF3FF"), [(0, -64, 6), (17, -38, 16), (20, 14, 16), (14, 50, 4), (0, 44, 3)]),
    "GreenSkateboard": (Tone("#B8FFDA", "#1FA866", "#06301F", "#B8FF6A"), [(0, -66, 2), (22, -14, 24), (16, 30, 10), (0, 56, 3)]),
    "YellowSkateboard": (Tone("#FFF2B0", "#D8A520", "#4A3000", "#FFFFFF"), [(0, -50), (10, -64), (19, -34), (14, 4), (23, 46), (0, 40)]),
    "RedSkateboard": (Tone("#FFC0C8", "#C02A48", "#400818", "#8FF6FF"), [(0, -68, 1), (14, -30), (15, 10), (30, 50, 1), (10, 42), (0, 50)]),
    "PurpleSkateboard": (Tone("#E0C8FF", "#7A40E0", "#1D0B45", "#7CFFE8"), [(0, -60, 14), (21, -48, 12), (14, -4, 16), (21, 38, 12), (0, 52, 12)]),
    "ElementalBoard": (Tone("#FFFFFF", "#58C8D8", "#123A58", "#FFE27A"), [(0, -70, 1), (11, -44), (24, -46, 1), (17, 0), (28, 30, 1), (11, 34), (0, 58, 1)]),
}


def bone(name, length, width, tone):
    d = Drawing(1)
    d.plate(mirrored([(0, -length - 2, 4), (width * 0.85, -length - 1, 4), (width, 2, 4), (0, 4, 4)]), tone, 0.8)
    d.crop((0, 0), 3)
    d.write(f"character/{name}", zoom=2)


def main():
    for name, (tone, half) in BOARDS.items():
        d = Drawing(80, 160)
        d.aura(mirrored(half), tone.accent, 4, 0.4)
        d.plate(mirrored(half), tone, 1.1, light=-0.35)
        d.lamp(mirrored([(0, -52), (4, -36), (0, -40)]), tone.accent, 1.5)
        for side in (-1, 1):
            d.core(side * 9, 40, 3, tone.accent)
        d.write(f"character/{name}", zoom=2)

    bone("upper_arm", 15, 5, JOINTS)
    bone("forearm", 15, 4.4, SUIT)
    bone("hand", 3, 4, JOINTS)
    bone("thigh", 15, 6, JOINTS)
    bone("shin", 15, 5, SUIT)
    bone("boot", 9, 5, JOINTS)

    d = Drawing(64, 56)
    d.plate(mirrored([(0, 4), (11, 4), (10, 20, 3), (0, 22)]), JOINTS, 0.9, light=-0.3)
    d.plate(mirrored([(0, -10), (16, -8, 5), (18, 7, 5), (0, 11)]), SUIT, 0.9)
    pad = [(13, -9, 4), (25, -6, 6), (25, 6, 6), (14, 8, 3)]
    for side in (pad, flipped(pad)):
        d.plate(side, JOINTS, 0.9, light=0.15)
    for x in (-5, 5):
        d.core(x, 17, 2, PLAYER.accent)
    d.write("character/chest", zoom=2)

    d = Drawing(36, 40)
    d.circle(0, 2, 14, "#0A1030", opacity=0.5, filter=d.blur(1.6))
    d.plate(mirrored([(0, -14, 9), (11.5, -9, 9), (11.5, 8, 9), (0, 13, 9)]), SUIT, 0.8, light=0.2)
    d.lamp("M-10 -6Q0 -19 10 -6Q0 -10 -10 -6Z", PLAYER.accent, 1.4)
    d.plate(mirrored([(0, -6), (2.4, -4), (2.4, 11), (0, 15)]), JOINTS, 0.4, light=-0.25, radius=1)
    d.write("character/head", zoom=2)


if __name__ == "__main__":
    main()
