"""Electric line: the icon, and the cross-section of a bolt's halo."""
from pen import Drawing
from skills.badge import badge


def main():
    d = badge()
    for fork in ("M2 -6L17 -12L20 -2L33 -12", "M-4 8L-17 4L-21 15L-33 12"):
        d.path(fork, stroke="#6FF3FF", stroke_width=5, filter=d.blur(2))
        d.path(fork, stroke="#DFFBFF", stroke_width=2.2, stroke_linejoin="round")
    for x, y in ((33, -12), (-33, 12)):
        d.core(x, y, 4.5, "#6FF3FF")
    d.lamp([(15, -41), (-17, 5), (-2, 6), (-13, 42), (19, -8), (3, -8)], "#6FF3FF", 4, 0.6)
    d.write("skill_icons/ElectricLine")
    d = Drawing(32, 8)
    d.path("M-16 -4H16V4H-16Z", d.linear([("#FFFFFF", alpha) for alpha in (0, 0.25, 0.8, 0.25, 0)], 0, 0, 1, 0))
    d.write("skills/electric_line/halo")


if __name__ == "__main__":
    main()
