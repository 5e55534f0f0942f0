"""The light blade: its icons, the sword, the splashes, and the arcs and ribbon of a slash."""
from pen import Drawing, mirrored
from skills.badge import EVOLVED, STEEL, badge

WHITE = "#FFFFFF"


def sword(d, tone):
    blade = mirrored([(0, -78, 1), (4.5, -66), (3.6, -10), (0, -10)])
    d.aura(blade, tone.accent, 3.5, 0.9)
    d.path(blade, tone.accent, opacity=0.8)
    d.path(mirrored([(0, -73), (1.9, -64), (1.5, -10), (0, -10)]), WHITE)
    d.plate(mirrored([(0, -6), (2.8, -6), (2.8, 7), (4.2, 10), (0, 13)]), tone, 0.9, light=-0.3, radius=1)
    d.plate(mirrored([(0, -13), (6, -12), (12, -17, 1), (9, -7), (0, -4)]), tone, 0.9, radius=1)


def crescent(half, rise, thick, y=0):
    """A sickle that points up, with its tips at y."""
    return f"M{-half} {y}Q0 {y - 2 * rise} {half} {y}Q0 {y - 2 * (rise - thick)} {-half} {y}Z"


def icon(name, kind, tone, turns):
    d = badge(kind)
    d.path(crescent(38, 24, 11, -17), tone.accent, opacity=0.45, transform="rotate(-20)" if len(turns) == 1 else None)
    for turn in turns:
        d.add(f'<g transform="rotate({turn}) translate(0 32) scale(1.35 1.02)">')
        sword(d, tone)
        d.add("</g>")
    d.write(f"skill_icons/{name}")


def splash(name, color, echoes):
    d = Drawing(150, 120)
    d.aura(crescent(58, 36, 24, 14), color, 5, 0.6)
    for i in range(1, echoes + 1):
        d.path(crescent(56 - 13 * i, 30 - 6 * i, 7, 16 + 12 * i), "#7CFFE8", opacity=0.6 / i)
    d.path(crescent(60, 38, 24, 14), d.linear([(color, 0.9), (color, 0.3, 0.6), (color, 0.6)]))
    d.path(crescent(58, 38, 6, 14), WHITE, opacity=0.92)
    d.write(f"skills/light_blade/{name}")


def sweep(name, is_whole):
    """White, of radius 100: a third of a circle that points up, or all of it."""
    d = Drawing(208)
    rim = d.radial([(WHITE, 0, 0.35), (WHITE, 0.14, 0.7), (WHITE, 0.45, 0.93), (WHITE, 1, 0.975), (WHITE, 0, 1)])
    ends = d.linear([(WHITE, 1, 0), (WHITE, 0.8, 0.12), (WHITE, 0, 0.27)])
    mask = d.define(f'<mask id="ID"><rect x="-104" y="-104" width="208" height="208" fill="{WHITE if is_whole else ends}"/></mask>')
    d.circle(0, 0, 100, rim, mask=mask)
    d.write(f"skills/light_blade/{name}", zoom=2)


def main():
    icon("LightBlade", "active", STEEL, [42])
    icon("LightBladeEvolved", "evolved", EVOLVED, [-38, 38])
    d = Drawing(36, 176)
    sword(d, STEEL)
    d.write("skills/light_blade/model")
    splash("splash", "#5FD8FF", 0)
    splash("splash_evolved", "#A78BFF", 2)
    sweep("arc", False)
    sweep("circle", True)
    d = Drawing(64, solid=1)  # fades away from the blade
    d.add(f'<rect x="-32" y="-32" width="64" height="64" fill="{d.linear([(WHITE, 0.9), (WHITE, 0.3, 0.4), (WHITE, 0)], 0, 0, 1, 0)}"/>')
    d.write("skills/light_blade/ribbon")


if __name__ == "__main__":
    main()
