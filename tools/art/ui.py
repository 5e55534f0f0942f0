#!/usr/bin/env python3
"""The interface: panels, buttons, controls, frames, badges and the title. Most stretch in nine slices."""
from pen import Drawing, mix, ring, smooth

EDGE, DARK, NIGHT, TEXT, CYAN = "#4C6FD8", "#121636", "#0A0C22", "#E8F1FF", "#6FF3FF"


def box(width, height, cut=10, radius=5, x=0.0, y=0.0):
    """A plate with cut corners, its middle at x, y."""
    a, b = width / 2, height / 2
    corners = [(-a + cut, -b), (a - cut, -b), (a, -b + cut), (a, b - cut), (a - cut, b), (-a + cut, b), (-a, b - cut), (-a, -b + cut)]
    return smooth([(x + px, y + py) for px, py in corners], radius)


def panel(name, fill, edge, cut=20, size=128, light=0.5, corners=None, inner=True):
    """Dark glass with a light edge, and a shadow around it."""
    d = Drawing(size, slice=f"{cut + 24}")
    w = size - 16
    shape = box(w, w, cut)
    d.path(shape, "#04040F", filter=d.blur(4), opacity=0.65, transform="translate(0 2)")
    d.path(shape, d.linear(fill))
    if inner:
        d.path(box(w - 9, w - 9, cut - 2.6, 4), stroke=d.linear([(edge, 0.45), (edge, 0.1)]), stroke_width=1.2)
    d.path(shape, stroke=edge, stroke_width=5, opacity=0.35, filter=d.blur(2.2))
    d.path(shape, stroke=d.linear([mix(edge, "#FFFFFF", light), (edge, 1, 0.4), mix(edge, DARK, 0.35)]), stroke_width=2.2)
    if corners:
        a, c = w / 2, cut
        for sx in (-1, 1):
            for sy in (-1, 1):
                mark = [(sx * (a - c - 13), sy * a, 0), (sx * (a - c), sy * a, 3), (sx * a, sy * (a - c), 3), (sx * a, sy * (a - c - 13), 0)]
                d.path(smooth(mark, 3, False), stroke=corners, stroke_width=6, opacity=0.4, filter=d.blur(2))
                d.path(smooth(mark, 3, False), stroke=corners, stroke_width=3.4, stroke_linecap="round")
    d.write(f"ui/{name}")


def button(name, top, bottom, width=128, height=100, cut=14):
    """A thick key: a face that shines, and its lower side. Pressed, the face lies deeper and darker."""
    for pressed in (False, True):
        d = Drawing(width, height, slice=f"{cut + 22} {height * 0.44:.0f} {cut + 22} {height * 0.44:.0f}")
        w, h, deep = width - 12, height - 16, 7
        down = 5 if pressed else 0
        side = mix(bottom, "#08051A", 0.55)
        d.path(box(w, h, cut, 6, 0, 3), "#04040F", filter=d.blur(3), opacity=0.7)
        if not pressed:
            d.path(box(w, h - deep, cut, 6, 0, -1), top, filter=d.blur(4), opacity=0.4)
        d.path(box(w, h, cut, 6), side)
        d.path(box(w, h, cut, 6), stroke=mix(side, "#000000", 0.5), stroke_width=1.4)
        face_h, y = h - deep - down * 0.4, -deep / 2 + down * 0.8
        a, b = (mix(top, "#0A0820", 0.22), mix(bottom, "#0A0820", 0.22)) if pressed else (top, bottom)
        d.path(box(w, face_h, cut, 6, 0, y), d.linear([mix(a, "#FFFFFF", 0.14), a, b]))
        if not pressed:
            d.path(box(w - 8, face_h * 0.42, cut * 0.7, 5, 0, y - face_h * 0.25), d.linear([("#FFFFFF", 0.34), ("#FFFFFF", 0.05)]))
        d.path(box(w - 2, face_h - 2, cut - 0.6, 5.5, 0, y),
               stroke=d.linear([("#FFFFFF", 0.5 if pressed else 0.95), (mix(a, "#FFFFFF", 0.4), 0.8, 0.3), (b, 0.5)]), stroke_width=2)
        d.write(f"ui/{name}{'_pressed' if pressed else ''}")


def round_button(name, top, bottom, size=96):
    for pressed in (False, True):
        d = Drawing(size)
        r, down = size / 2 - 7, 3 if pressed else 0
        d.circle(0, 3, r, "#04040F", filter=d.blur(3), opacity=0.7)
        d.circle(0, 2, r, mix(bottom, "#08051A", 0.55))
        a, b = (mix(top, "#0A0820", 0.25), mix(bottom, "#0A0820", 0.25)) if pressed else (top, bottom)
        d.circle(0, down - 3, r - 1, d.linear([mix(a, "#FFFFFF", 0.14), a, b]))
        if not pressed:
            d.add(f'<ellipse cx="0" cy="{-r * 0.48:.1f}" rx="{r * 0.72:.1f}" ry="{r * 0.4:.1f}" fill="{d.linear([("#FFFFFF", 0.36), ("#FFFFFF", 0.03)])}"/>')
        edge = d.linear([("#FFFFFF", 0.9), (mix(a, "#FFFFFF", 0.4), 0.8, 0.3), (b, 0.5)])
        d.add(f'<circle cy="{down - 3}" r="{r - 2}" fill="none" stroke="{edge}" stroke-width="2.2"/>')
        d.write(f"ui/{name}{'_pressed' if pressed else ''}")


def bar(name, height, colors, edge=None, cut=None, width=64):
    """A trough, or with light colours what fills it."""
    cut = height * 0.3 if cut is None else cut
    d = Drawing(width, height, slice=f"{height * 0.5:.0f} {height * 0.4:.0f} {height * 0.5:.0f} {height * 0.4:.0f}")
    shape = box(width - 2, height - 2, cut, height * 0.14)
    d.path(shape, d.linear(colors))
    if edge:
        d.path(shape, stroke=edge, stroke_width=1.6)
    else:
        d.path(box(width - 8, height * 0.3, cut * 0.4, 2, 0, -height * 0.2), "#FFFFFF", opacity=0.45)
        d.path(shape, stroke=d.linear([("#FFFFFF", 0.9), ("#FFFFFF", 0.1)]), stroke_width=1.2)
    d.write(f"ui/{name}")


RARITIES = {"common": "#9AA9CC", "green": "#3DDC84", "blue": "#3FA2FF", "violet": "#A45CFF", "yellow": "#FFC23C", "red": "#FF4F5E",
            "prism": "#FF8AE8"}


def frame(name, color):
    """An item's cell: its colour rises from below."""
    d = Drawing(128, slice="40")
    shape = box(116, 116, 14)
    d.path(shape, "#04040F", filter=d.blur(3), opacity=0.6)
    d.path(shape, d.linear([mix(NIGHT, color, 0.14), mix(NIGHT, color, 0.3), mix(NIGHT, color, 0.68)]))
    d.glow(0, 34, 58, color, 0.4, 0.5)
    d.path(box(107, 107, 11.5), stroke=mix(color, "#000010", 0.55), stroke_width=1.4)
    rim = [mix(color, "#FFFFFF", 0.65), color, mix(color, "#0A0820", 0.25)]
    if name == "prism":
        rim = ["#FF8AE8", "#FFE27A", "#7BFFB0", "#6FD8FF", "#B98AFF"]
    d.path(shape, stroke=color, stroke_width=6, opacity=0.35, filter=d.blur(2.4))
    d.path(shape, stroke=d.linear(rim, 0, 0, 0.25, 1), stroke_width=3.4)
    for x in (-1, 1):
        d.path([(x * 54, 40, 0), (x * 54, 52, 2), (x * 40, 57, 0), (x * 48, 46, 3)], mix(color, "#FFFFFF", 0.5))
    d.write(f"ui/frame_{name}")


def controls():
    bar("slider_track", 20, [NIGHT, "#1A2050"], EDGE)
    bar("slider_fill", 20, ["#8FF6FF", "#3FA2FF", "#3457D0"])
    bar("bar_back", 24, ["#05060F", "#171B44"], "#33428C")
    for name, color in (("green", "#3DDC84"), ("red", "#FF4F5E"), ("yellow", "#FFC23C"), ("blue", "#3FA2FF"), ("violet", "#A45CFF")):
        bar(f"bar_{name}", 24, [mix(color, "#FFFFFF", 0.35), color, mix(color, "#0A0820", 0.35)])
    bar("boss_back", 32, ["#05060F", "#2A0D24"], "#A03056")
    bar("boss_fill", 32, ["#FFB0A0", "#FF4F5E", "#8E1244"])

    d = Drawing(56)
    d.circle(0, 2, 24, "#04040F", filter=d.blur(2.4), opacity=0.8)
    d.circle(0, 0, 22, d.linear(["#FFFFFF", "#C4D6FF", "#6E8BE8"]))
    d.add(f'<circle r="21" fill="none" stroke="#FFFFFF" stroke-width="2"/>')
    d.core(0, 0, 6.5, CYAN)
    d.write("ui/slider_knob")

    for name, back, edge, x, knob in (("toggle_off", [NIGHT, "#232A5C"], "#4A5690", -22, ["#DDE4F8", "#98A4CC", "#5D6894"]),
                                      ("toggle_on", ["#1FA868", "#3DDC84"], "#B4FFD2", 22, ["#FFFFFF", "#E4FFF0", "#9BE8BC"])):
        d = Drawing(108, 60)
        shape = box(96, 44, 13, 7)
        d.path(shape, back[1], filter=d.blur(3), opacity=0.5)
        d.path(shape, d.linear(back), stroke=edge, stroke_width=2)
        d.path(box(44, 36, 10, 6, x, 2), "#04040F", opacity=0.45, filter=d.blur(1.6))
        d.path(box(44, 36, 10, 6, x), d.linear(knob), stroke="#FFFFFF", stroke_width=1.5)
        d.write(f"ui/{name}")

    for name, back, edge in (("lever_off", [NIGHT, "#232A5C"], "#4A5690"), ("lever_on", ["#1FA868", "#3DDC84"], "#B4FFD2")):
        d = Drawing(108, 60)  # a toggle whose knob slides
        shape = box(96, 44, 13, 7)
        d.path(shape, back[1], filter=d.blur(3), opacity=0.5)
        d.path(shape, d.linear(back), stroke=edge, stroke_width=2)
        d.write(f"ui/{name}")
    d = Drawing(56, 52)
    d.path(box(44, 36, 10, 6, 0, 3), "#04040F", opacity=0.45, filter=d.blur(1.6))
    d.path(box(44, 36, 10, 6), d.linear(["#FFFFFF", "#E8EEFF", "#A9B8E8"]), stroke="#FFFFFF", stroke_width=1.5)
    d.write("ui/lever_knob")

    for name, fill, edge in (("tab", ["#1B2252", "#141A42"], "#37468F"), ("tab_on", ["#6C93FF", "#3C58C4", "#2C3A7A"], "#CFE0FF")):
        d = Drawing(128, 80, slice="36 20 36 40")
        shape = smooth([(-58, 40, 0), (-58, -22), (-44, -36), (44, -36), (58, -22), (58, 40, 0)], 5)
        if name == "tab_on":
            d.path(shape, EDGE, filter=d.blur(3), opacity=0.6)
        d.path(shape, d.linear(fill))
        d.path(smooth([(-58, 40, 0), (-58, -22), (-44, -36), (44, -36), (58, -22), (58, 40, 0)], 5, False), stroke=d.linear([edge, (edge, 0.2)]), stroke_width=2.2)
        d.write(f"ui/{name}")

    d = Drawing(64, slice="24")  # a field to type in
    d.path(box(60, 60, 9), d.linear(["#05060F", "#10143A"]), stroke=d.linear(["#26306C", EDGE]), stroke_width=2)
    d.write("ui/field")
    d = Drawing(64, slice="24")  # what is chosen
    d.path(box(54, 54, 10), stroke=CYAN, stroke_width=6, opacity=0.6, filter=d.blur(2.4))
    d.path(box(54, 54, 10), stroke="#E4FDFF", stroke_width=2.6)
    d.write("ui/chosen")
    d = Drawing(64, slice="20")  # a soft shade to lay below things
    d.path(box(40, 40, 8), "#04040F", filter=d.blur(5), opacity=0.85)
    d.write("ui/shade")
    d = Drawing(16, 96, solid=1)  # the same below a battle's counters, from the screen's top
    d.path([(-8, -48, 0), (8, -48, 0), (8, 48, 0), (-8, 48, 0)],
           d.linear([("#04040F", 0.85 * (1 - (i / 8) ** 2), 0.4 + i * 0.075) for i in range(9)]))
    d.write("ui/shade_top")
    d = Drawing(160, scale=0.5, slice="78")  # light that falls in from a screen's edges, to be coloured
    fade = [("#FFFFFF", 0.85 * (1 - i / 8) ** 2, i / 16) for i in range(9)]
    fade += [("#FFFFFF", alpha, 1 - at) for _, alpha, at in reversed(fade)]
    for across, down in ((1, 0), (0, 1)):
        d.path([(-80, -80, 0), (80, -80, 0), (80, 80, 0), (-80, 80, 0)], d.linear(fade, 0, 0, across, down))
    d.write("ui/edge")
    for name, fill, edge in (("cell", ["#0D1030", "#161B48"], "#3D57B0"), ("cell_on", ["#C4FFD6", "#3DDC84", "#12905A"], "#E8FFF0"),
                             ("cell_full", ["#FFF2B0", "#FFC93C", "#E07A1E"], "#FFFBE0")):
        d = Drawing(16, 24)  # a level of power
        lean = [(-3.5, -9.5), (6.5, -9.5), (3.5, 9.5), (-6.5, 9.5)]
        if name != "cell":
            d.path(smooth(lean, 2), fill[1], filter=d.blur(1.6), opacity=0.8)
        d.path(smooth(lean, 2), d.linear(fill), stroke=edge, stroke_width=1.2)
        d.write(f"ui/{name}")
    d = Drawing(64, 24)  # a bar's filling, to be coloured and cut off where it ends
    d.path([(-32, -12, 0), (32, -12, 0), (32, 12, 0), (-32, 12, 0)], d.linear(["#FFFFFF", "#FFFFFF", "#C8C8D8", "#9090A8"]))
    d.path([(-32, -9, 0), (32, -9, 0), (32, -2, 0), (-32, -2, 0)], "#FFFFFF", opacity=0.5)
    d.write("ui/fill")
    d = Drawing(96, 24)  # a warning's stripes; they go on sideways
    d.path([(-48, -12, 0), (48, -12, 0), (48, 12, 0), (-48, 12, 0)], "#2A0618", opacity=0.9)
    for x in (-60, -12, 36):
        d.path([(x, 12, 0), (x + 24, 12, 0), (x + 48, -12, 0), (x + 24, -12, 0)], d.linear(["#FF8A3C", "#FF3F5E"]))
    d.write("ui/stripes")
    d = Drawing(160, 64, slice="56 0 56 0")  # a heading's plate
    shape = smooth([(-74, -22), (74, -22), (62, 22), (-62, 22)], 6)
    d.path(shape, EDGE, filter=d.blur(4), opacity=0.6)
    d.path(shape, d.linear(["#5B82F2", "#3350B4", "#243682"]), stroke=d.linear(["#DCE8FF", (EDGE, 0.7)]), stroke_width=2.2)
    d.path(smooth([(-68, -18), (68, -18), (65, -4), (-65, -4)], 3), "#FFFFFF", opacity=0.14)
    d.write("ui/heading")
    d = Drawing(128, 8, slice="60 0 60 0")
    d.add(f'<rect x="-64" y="-1" width="128" height="2" fill="{d.linear([(EDGE, 0), EDGE, "#CFE0FF", EDGE, (EDGE, 0)], 0, 0, 1, 0)}"/>')
    d.write("ui/line")

    for name, color in (("badge", "#FF3B55"), ("badge_new", "#3DDC84")):
        d = Drawing(40, slice="18 18 18 18")
        d.circle(0, 1, 17, "#04040F", filter=d.blur(1.6), opacity=0.8)
        d.circle(0, 0, 16, d.linear([mix(color, "#FFFFFF", 0.4), color, mix(color, "#200010", 0.3)]))
        d.add('<circle r="16" fill="none" stroke="#FFFFFF" stroke-width="2.4"/>')
        d.write(f"ui/{name}")
    d = Drawing(112, 48, slice="34 0 20 0")  # a price cut, hanging at a card
    flag = smooth([(-52, -18, 2), (52, -18, 2), (42, 0, 1), (52, 18, 2), (-52, 18, 2)], 2)
    d.path(flag, "#04040F", filter=d.blur(2), opacity=0.7)
    d.path(flag, d.linear(["#FF9A4A", "#FF4F5E", "#C01E58"]), stroke=d.linear(["#FFE9C4", ("#FF9A4A", 0.6)]), stroke_width=1.8)
    d.write("ui/ribbon")

    d = Drawing(96)  # waiting
    for i in range(10):
        x, y = ring(10, 32, i * 36)[0]
        d.circle(x, y, 3 + i * 0.45, "#8FD8FF", opacity=f"{0.12 + i * 0.095:.2f}")
    d.write("ui/wait")
    d = Drawing(256, scale=0.75)  # rays behind a prize
    for i in range(12):
        a, b = ring(48, 140)[i * 4 - 1], ring(48, 140)[i * 4 + 1]
        d.path([(0, 0, 0), (*a, 0), (*b, 0)], "url(#rays)", filter=d.blur(3))
    d.defs.append('<radialGradient id="rays" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="128"><stop offset="0.1" stop-color="#FFF" '
                  'stop-opacity="0.75"/><stop offset="0.55" stop-color="#FFF" stop-opacity="0.25"/><stop offset="1" stop-color="#FFF" stop-opacity="0"/></radialGradient>')
    d.write("ui/rays")


# On a field 14 high: lines that are drawn with a pen 1.8 wide, and filled shapes.
LETTERS = {
    "S": (10, [[(10, 0), (2, 0), (0, 2), (0, 5), (2, 7), (8, 7), (10, 9), (10, 12), (8, 14), (0, 14)]], []),
    "T": (10.6, [[(0, 0), (10.6, 0)], [(5.3, 0), (5.3, 14)]], []),
    "A": (11, [], [[(4.4, -0.9), (6.6, -0.9), (11.9, 14.9), (9.8, 14.9), (5.5, 2), (1.2, 14.9), (-0.9, 14.9)]]),
    "R": (9.6, [[(0, 14), (0, 0), (7.6, 0), (9.6, 2), (9.6, 5.6), (7.6, 7.6), (0, 7.6)]], [[(4.6, 8), (6.8, 8), (10.8, 14.9), (8.5, 14.9)]]),
    "V": (11, [], [[(4.4, 14.9), (6.6, 14.9), (11.9, -0.9), (9.8, -0.9), (5.5, 12), (1.2, -0.9), (-0.9, -0.9)]]),
    "E": (8.6, [[(8.6, 0), (0, 0), (0, 14), (8.6, 14)], [(0, 7), (7.2, 7)]], []),
    "I": (0, [[(0, 0), (0, 14)]], []),
    "L": (8, [[(0, 0), (0, 14), (8, 14)]], []),
}


def logo():
    word, unit, gap = "STARVEIL", 5.8, 5.2
    closer = {"TA": 2.8, "RV": 3.8, "AR": 4.2, "VE": 4.2}
    d = Drawing(640, 220)
    places, x = [], 0.0
    for i, letter in enumerate(word):
        places.append(x)
        x += LETTERS[letter][0] + closer.get(word[i:i + 2], gap)
    middle = (x - gap) / 2

    def paths(kind, closed, round_):
        return "".join(smooth([((at + px - middle) * unit, (py - 7) * unit, round_) for px, py in line], round_, closed)
                       for at, letter in zip(places, word) for line in LETTERS[letter][kind])

    lines, shapes, pen = paths(1, False, 1.5), paths(2, True, 0), 1.8 * unit

    def layer(color, spread, **more):
        """All letters, thicker by `spread` on each side."""
        d.path(lines, stroke=color, stroke_width=pen + 2 * spread, stroke_linecap="square", **more)
        d.path(shapes, color, stroke=color if spread else None, stroke_width=2.0 * spread if spread else None, **more)

    layer("#3F6BFF", 7, filter=d.blur(13), opacity=0.75)
    layer("#9A4DFF", 4, filter=d.blur(5), opacity=0.6, transform="translate(0 6)")
    layer("#070A24", 5.5, transform="translate(0 4)")
    layer(d.linear(["#7FE9FF", "#4C6FD8", "#7B3FE0"], 0, -52, 0, 52, True), 4)
    layer("#0B1038", 2)
    layer(d.linear(["#FFFFFF", ("#E8F6FF", 1, 0.3), ("#8FD4FF", 1, 0.5), ("#5C7CFF", 1, 0.52), ("#A9B8FF", 1, 0.8), "#E6DCFF"], 0, -46, 0, 46, True), 0)
    # The star in the A, and the veil: a line of light across.
    sx, sy = (places[2] + 5.5 - middle) * unit, 4.4 * unit
    veil = d.linear([("#8FF6FF", 0), ("#FFFFFF", 0.95, 0.5), ("#8FF6FF", 0)], 0, 0, 1, 0)
    d.add(f'<ellipse cx="{sx:.1f}" cy="{sy:.1f}" rx="210" ry="2" fill="{veil}" opacity="0.8"/>')
    d.glow(sx, sy, 34, "#8FE4FF", 0.9)
    arms = "M0 -25Q1.6 -1.6 25 0Q1.6 1.6 0 25Q-1.6 1.6 -25 0Q-1.6 -1.6 0 -25Z"
    d.path(arms, "#FFFFFF", transform=f"translate({sx:.1f} {sy:.1f})")
    d.write("ui/logo")


def main():
    panel("panel", [("#222A66", 0.97), (DARK, 0.97, 0.35), ("#0C0F2A", 0.97)], EDGE, corners="#9CC4FF")
    panel("panel_plain", [("#1D2457", 0.94), (DARK, 0.94)], "#3D57B0", cut=12, size=96)
    panel("panel_inset", [("#070818", 0.85), ("#0D1030", 0.85)], "#27326E", cut=10, size=80, light=0, inner=False)
    panel("panel_gold", [("#4A3418", 0.97), ("#1E1430", 0.97, 0.4), ("#120C26", 0.97)], "#FFB83C", corners="#FFF2B0")
    panel("toast", [("#2E3A86", 0.96), ("#1B2258", 0.96)], "#8FB4FF", cut=10, size=80, inner=False)
    button("button_main", "#FF8A3C", "#FF3F5E")
    button("button_other", "#4C64C4", "#2C3A7A")
    button("button_yes", "#3DDC84", "#12905A")
    button("button_no", "#FF6C7C", "#C0264E")
    button("button_gold", "#FFE27A", "#F09A1E")
    button("button_small", "#4C64C4", "#2C3A7A", 80, 72, 9)
    round_button("button_round", "#4C64C4", "#2C3A7A")
    round_button("button_round_main", "#FF8A3C", "#FF3F5E")
    for name, color in RARITIES.items():
        frame(name, color)
    controls()
    logo()


if __name__ == "__main__":
    main()
