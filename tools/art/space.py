#!/usr/bin/env python3
"""What lies behind the battle. Skies are 720 by 1280 and go on upwards without a seam.

Each of the three chapters has its sky (space/NAME), a veil that passes faster (space/NAME_veil) and its planets.
Stars and rocks serve them all.
"""
import math
import random

from pen import Drawing, Tone, mix, smooth

W, H = 720, 1280
FADE = 320
RAYS = "M0 -1Q0.05 -0.05 1 0Q0.05 0.05 0 1Q-0.05 0.05 -1 0Q-0.05 -0.05 0 -1Z"
AREA = f'x="0" y="0" width="{W}" height="{H}"'  # noise has a flaw at 0, so its field begins there
MOVE = f'transform="translate({-W / 2:.0f} {-H / 2:.0f})"'

# clouds: colour, strength, waves across and down, seed, sharpness; then blobs of light: x, y, radius, colour, strength.
SKIES = {
    "violet": dict(
        ground=["#0A0920", "#120E30", "#0C0A26", "#0A0920"],
        clouds=[("#4A2A9A", 0.8, 3, 4, 3, 1.0), ("#8A2F8E", 0.62, 4, 6, 11, 1.3), ("#2F56C8", 0.5, 5, 6, 23, 1.3)],
        threads=[("#C79BFF", 0.3, 3, 5, 7), ("#FF8AD0", 0.22, 4, 5, 31)],
        lights=[(-190, -330, 330, "#5B2FB8", 0.5), (230, 90, 360, "#8E2B78", 0.42), (-120, 470, 320, "#2B4BB8", 0.4)]),
    "teal": dict(
        ground=["#060E1E", "#08182A", "#07101F", "#060E1E"],
        clouds=[("#0F6A78", 0.8, 3, 5, 5, 1.0), ("#1F8A6A", 0.55, 4, 6, 17, 1.3), ("#3A4AC0", 0.55, 4, 5, 29, 1.2)],
        threads=[("#8FFFE0", 0.26, 3, 5, 13), ("#7FC4FF", 0.24, 4, 6, 37)],
        lights=[(210, -360, 340, "#0E7A80", 0.46), (-210, 30, 340, "#1C4FA0", 0.42), (150, 430, 320, "#127A5C", 0.36)]),
    "ember": dict(
        ground=["#12081A", "#1E0B22", "#140819", "#12081A"],
        clouds=[("#8A2440", 0.75, 3, 5, 9, 1.0), ("#B8521F", 0.55, 4, 6, 19, 1.4), ("#5A2A9A", 0.6, 4, 5, 41, 1.1)],
        threads=[("#FF8A4A", 0.3, 3, 5, 15), ("#FF4A86", 0.24, 4, 6, 43)],
        lights=[(-200, -380, 330, "#A02F3A", 0.44), (220, 10, 360, "#7A2478", 0.42), (-140, 420, 320, "#A8521A", 0.34)]),
}


def noise(d, inner, opacity=1.0):
    """A field of noise. Its upper end fades into what would follow after its lower one."""
    for top, height, ends in ((0, H, (0, 1)), (H, FADE, (1, 0))):
        area = f'x="0" y="{top}" width="{W}" height="{height}"'
        effect = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" {area} color-interpolation-filters="sRGB">{inner}</filter>')
        fade = d.linear([("#FFFFFF", ends[0]), ("#FFFFFF", ends[1])], 0, 0, 0, FADE, True)
        mask = d.define(f'<mask id="ID" maskUnits="userSpaceOnUse" {AREA}><rect {AREA} fill="{fade}"/></mask>')
        d.add(f'<g {MOVE} opacity="{opacity}"><g mask="{mask}"><rect {area} transform="translate(0 {-top})" filter="{effect}"/></g></g>')


def parts(color):
    return [int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)]


def turbulence(across, down, octaves, seed):
    return (f'<feTurbulence type="fractalNoise" baseFrequency="{across / W:.5f} {down / H:.5f}" numOctaves="{octaves}" '
            f'seed="{seed}"/>')


def tinted(color, alpha_row):
    r, g, b = parts(color)
    return f'<feColorMatrix values="0 0 0 0 {r:.3f} 0 0 0 0 {g:.3f} 0 0 0 0 {b:.3f} {alpha_row}"/>'


def cloud(d, color, strength, across, down, seed, sharp):
    alpha = f"{3.4 * sharp:.2f} {1.2 * sharp:.2f} 0 0 {-2.25 * sharp:.2f}"
    inner = turbulence(across, down, 6, seed) + tinted(color, alpha)
    noise(d, inner, strength)


def thread(d, color, strength, across, down, seed):
    """Thin bright lines, where the noise passes its middle."""
    inner = (turbulence(across, down, 5, seed) + tinted(color, "0 1 0 0 0") +
             '<feComponentTransfer><feFuncA type="table" tableValues="0 0 0 0 0 0 0.02 0.12 0.5 1 0.5 0.14 0.03 0 0 0 0 0 0 0"/></feComponentTransfer>')
    noise(d, inner, strength)


def grain(d, strength=0.05):
    """A little noise, so that no steps show in the dark."""
    for color, seed in (("#FFFFFF", 2), ("#000000", 8)):
        inner = (f'<feTurbulence type="fractalNoise" baseFrequency="0.83" numOctaves="2" seed="{seed}"/>' +
                 tinted(color, "0 0 1.6 0 -0.55"))
        noise(d, inner, strength)


def wrapped(draw, y, reach):
    """Draws what crosses the upper or lower end there too."""
    for shift in (0, -H, H):
        if -H / 2 - reach < y + shift < H / 2 + reach:
            draw(y + shift)


def stars(d, dice, count, small, large, tints, flares=0):
    for i in range(count):
        x, y = dice.uniform(-W / 2, W / 2), dice.uniform(-H / 2, H / 2)
        r, tint, alpha = small + (large - small) * dice.random() ** 3, dice.choice(tints), dice.uniform(0.35, 1)
        wrapped(lambda at: d.circle(x, at, r, tint, opacity=f"{alpha:.2f}"), y, r)
        if r > small + (large - small) * 0.45:
            wrapped(lambda at: d.glow(x, at, r * 5, tint, 0.45), y, r * 5)
        if i < flares:
            size = dice.uniform(7, 12)
            wrapped(lambda at: d.path(RAYS, tint, transform=f"translate({x:.1f} {at:.1f}) scale({size:.1f})"), y, size)


def star(name, rays=False):
    """A single white one. Its core's radius is an eighth of the picture's width."""
    d = Drawing(24, scale=1)
    d.glow(0, 0, 12, "#FFFFFF", 0.45)
    d.circle(0, 0, 2 if rays else 3, "#FFFFFF")
    if rays:
        d.path(RAYS, "#FFFFFF", transform="scale(12)")
    d.write(f"space/{name}")


def sky(name, look):
    d = Drawing(W, H, scale=0.5, solid=1)
    d.add(f'<rect {AREA} {MOVE} fill="{d.linear(look["ground"])}"/>')
    for x, y, r, color, strength in look["lights"]:
        wrapped(lambda at: d.glow(x, at, r * 1.35, color, strength), y, r * 1.35)
    for row in look["clouds"]:
        cloud(d, *row)
    for row in look["threads"]:
        thread(d, *row)
    # Dark lanes keep the middle calm, where bullets fly.
    inner = turbulence(3, 5, 4, 51) + tinted("#06051A", "0 3.6 0 0 -1.5")
    noise(d, inner, 0.85)
    d.add(f'<rect {AREA} {MOVE} fill="{mix(look["ground"][0], "#05040F", 0.4)}" opacity="0.34"/>')
    grain(d)
    d.write(f"space/{name}")

    veil(name, look)


def veil(name, look):
    """A band of haze whose ends fade out: one that covered all of the sky would hardly be seen, and cost as much."""
    height = 440
    d = Drawing(W, height, scale=0.25, solid=1)
    area = f'x="0" y="0" width="{W}" height="{height}"'
    fade = d.linear([("#FFFFFF", 0), ("#FFFFFF", 1, 0.4), ("#FFFFFF", 1, 0.6), ("#FFFFFF", 0)])
    mask = d.define(f'<mask id="ID" maskUnits="userSpaceOnUse" {area}><rect {area} fill="{fade}"/></mask>')
    (first, *_), (second, *_) = look["threads"]
    for color, strength, across, down, seed, sharp in ((first, 0.24, 2, 3, 61, 1.5), (second, 0.2, 3, 4, 67, 1.7)):
        inner = (turbulence(across, down, 6, seed) +
                 tinted(mix(color, look["ground"][1], 0.42), f"{3.4 * sharp:.2f} {1.2 * sharp:.2f} 0 0 {-2.25 * sharp:.2f}"))
        effect = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" {area} color-interpolation-filters="sRGB">{inner}</filter>')
        d.add(f'<g transform="translate({-W / 2:.0f} {-height / 2:.0f})" opacity="{strength}" mask="{mask}"><rect {area} filter="{effect}"/></g>')
    d.write(f"space/{name}_veil")


def planet(name, size, tone, seed, belts=True, halo=None, ring=None):
    d = Drawing(size, scale=1)
    r = size * (0.3 if ring else 0.41)
    halo = halo or tone.light
    d.glow(0, 0, r * 1.2, halo, 0.75)
    clip = d.define(f'<clipPath id="ID"><circle r="{r:.1f}"/></clipPath>')

    def orbit(front):
        if not ring:
            return
        half = d.define(f'<clipPath id="ID"><rect x="{-size / 2}" y="{0 if front else -size / 2}" width="{size}" height="{size / 2}"/></clipPath>')
        d.add(f'<g transform="rotate(-18)"><g clip-path="{half}">')
        for way, width, alpha in ((1.32, 0.05, 0.5), (1.42, 0.09, 0.85), (1.55, 0.06, 0.6), (1.62, 0.02, 0.4)):
            fill = d.linear([(mix(ring, "#FFFFFF", 0.5), alpha), (ring, alpha * 0.8, 0.5), (tone.deep, alpha * 0.7)], 0, 0, 1, 0)
            d.add(f'<ellipse rx="{r * way:.1f}" ry="{r * way * 0.24:.1f}" fill="none" stroke="{fill}" stroke-width="{r * width:.1f}"/>')
        d.add("</g></g>")

    orbit(False)
    d.add(f'<g clip-path="{clip}">')
    d.circle(0, 0, r, tone.body)
    area = f'x="{-r:.0f}" y="{-r:.0f}" width="{2 * r:.0f}" height="{2 * r:.0f}"'
    for color, alpha, shift in ((tone.light, 0.75, 0), (tone.deep, 0.8, 5)):
        fx, fy = (0.9 / r, 6.5 / r) if belts else (2.6 / r, 3.2 / r)
        cr, cg, cb = parts(color)
        noise = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" {area} color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" '
                         f'baseFrequency="{fx:.4f} {fy:.4f}" numOctaves="5" seed="{seed + shift}"/><feColorMatrix values="0 0 0 0 {cr:.3f} 0 0 0 0 {cg:.3f} '
                         f'0 0 0 0 {cb:.3f} 5 0 0 0 -2.4"/></filter>')
        d.add(f'<g transform="rotate(-18)"><rect {area} filter="{noise}" opacity="{alpha}"/></g>')
    # Light from above left, night below right, air at the rim.
    shade = d.define(f'<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="{-r * 0.38:.1f}" cy="{-r * 0.5:.1f}" r="{r * 1.62:.1f}">'
                     '<stop offset="0" stop-color="#FFF" stop-opacity="0.38"/><stop offset="0.28" stop-color="#000010" stop-opacity="0"/>'
                     '<stop offset="0.62" stop-color="#02020F" stop-opacity="0.62"/><stop offset="0.85" stop-color="#02020F" stop-opacity="0.94"/></radialGradient>')
    d.circle(0, 0, r, shade)
    rim = d.define(f'<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="{r * 0.13:.1f}" cy="{r * 0.17:.1f}" r="{r * 1.2:.1f}">'
                   f'<stop offset="0.74" stop-color="{halo}" stop-opacity="0"/><stop offset="0.93" stop-color="{halo}" stop-opacity="0.6"/>'
                   f'<stop offset="1" stop-color="#FFF" stop-opacity="0.95"/></radialGradient>')
    d.circle(0, 0, r, rim)
    d.circle(0, 0, r, "#0A0822", opacity=0.24)  # far away: what flies in front stands out
    d.add("</g>")
    orbit(True)
    d.write(f"space/{name}")


def rock(number_, size, seed):
    dice = random.Random(seed)
    d = Drawing(size)
    tone = Tone("#B9B4DC", "#5C5688", "#151030", "#FFFFFF")
    count = 9 + seed % 3
    corners = []
    for i in range(count):
        angle = 2 * math.pi * (i + dice.uniform(-0.25, 0.25)) / count
        r = size * dice.uniform(0.35, 0.46)
        corners.append((r * math.sin(angle), -r * math.cos(angle)))
    edge = max(1.0, size * 0.014)
    d.plate(corners, tone, edge, -0.15, size * 0.05)
    clip = d.define(f'<clipPath id="ID"><path d="{smooth(corners, size * 0.05)}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    middle = (dice.uniform(-0.1, 0.1) * size, dice.uniform(-0.12, 0.02) * size)
    for i, b in enumerate(corners):
        a = corners[i - 1]
        facing = -(a[1] + b[1]) / size  # what looks up is lit
        color, alpha = (("#E4DEFF", facing * 0.42) if facing > 0 else ("#05030F", -facing * 0.6))
        inner = [(middle[0] + (p[0] - middle[0]) * 0.52, middle[1] + (p[1] - middle[1]) * 0.52) for p in (b, a)]
        d.path([(*a, 0), (*b, 0), (*inner[0], 0), (*inner[1], 0)], color, opacity=f"{alpha:.2f}")
    for _ in range(4):
        angle, way, r = dice.uniform(0, 6.28), dice.uniform(0.05, 0.27) * size, dice.uniform(0.035, 0.085) * size
        x, y = way * math.cos(angle), way * math.sin(angle)
        d.add(f'<ellipse cx="{x:.1f}" cy="{y + edge:.1f}" rx="{r:.1f}" ry="{r * 0.8:.1f}" fill="#CFC8F4" opacity="0.5"/>')
        d.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{r:.1f}" ry="{r * 0.8:.1f}" fill="{d.linear(["#0C0820", "#3E3866"])}"/>')
    d.add("</g>")
    d.write(f"space/rock{number_}")


def main():
    for name, look in SKIES.items():
        sky(name, look)
    dice = random.Random(77)
    for name, count, small, large, flares in (("stars", 330, 0.4, 1.6, 2), ("stars_near", 40, 0.9, 2.3, 4)):
        d = Drawing(W, H, scale=1, solid=1)
        stars(d, dice, count, small, large, ["#FFFFFF", "#CFE0FF", "#FFE9CF", "#BFD0FF"], flares)
        d.write(f"space/{name}")
    star("star")
    star("star_flare", rays=True)
    planet("planet_violet", 420, Tone("#E8B8FF", "#7A48C8", "#2A1260", "#FFFFFF"), 3, halo="#B98AFF", ring="#E8A8FF")
    planet("moon_violet", 160, Tone("#D8D4F4", "#7C76A8", "#2A2548", "#FFFFFF"), 8, False, "#A8A0E8")
    planet("planet_teal", 380, Tone("#B8FFE8", "#1F8F9A", "#0A2F5A", "#FFFFFF"), 14, False, "#7FF0FF")
    planet("moon_teal", 150, Tone("#CFE8F4", "#4E7C98", "#12304A", "#FFFFFF"), 21, False, "#8FD0F0")
    planet("planet_ember", 420, Tone("#FFE0A0", "#D0602A", "#5A1230", "#FFFFFF"), 6, halo="#FF9A5A")
    planet("moon_ember", 160, Tone("#FFCFB0", "#94503E", "#35101E", "#FFFFFF"), 33, False, "#FF9070", ring="#FFB08A")
    for i, size in enumerate((48, 56, 72, 88, 112, 144)):
        rock(i + 1, size, i * 7 + 2)


if __name__ == "__main__":
    main()
