"""The versus screen's two sides and its badge, and the sign of an opponent who has lost the connection."""
import random

from pen import Drawing, mix, ring, smooth

INK = "#070818"


def side(name, light, deep, way):
    """It reaches from a slanted seam to beyond the tallest screen; `way` is 1 for the lower side."""
    d = Drawing(760, 1040, scale=1)
    d.add(f'<g transform="rotate({0 if way > 0 else 180})">')
    shape = "M-380 -420L380 -500V520H-380Z"
    clip = d.define(f'<clipPath id="ID"><path d="{shape}"/></clipPath>')
    d.add(f'<g clip-path="{clip}">')
    d.path(shape, d.linear([(mix(light, deep, 0.45), 1, 0), (deep, 1, 0.32), (mix(deep, INK, 0.75), 1, 0.8)]))
    d.glow(0, -230, 520, light, 0.5, 0.6)
    dice = random.Random(name)
    for _ in range(110):
        d.circle(dice.uniform(-380, 380), dice.uniform(-480, 520), dice.uniform(0.6, 1.8), "#FFFFFF",
                 opacity=round(dice.uniform(0.2, 0.8), 2))
    streak = d.linear([(light, 0), (mix(light, "#FFFFFF", 0.4), 0.5), (light, 0)], 0, 0, 1, 0)
    for _ in range(26):
        x, y, length, width = dice.uniform(-520, 260), dice.uniform(-430, 300), dice.uniform(160, 460), dice.uniform(1, 4)
        d.path(f"M{x:.0f} {y:.0f}l{length:.0f} {-length * 80 / 760:.1f}v{width:.1f}l{-length:.0f} {length * 80 / 760:.1f}Z",
               streak, opacity=round(dice.uniform(0.25, 0.8), 2))
    seam = "M-380 -420L380 -500"
    d.path(seam, stroke=light, stroke_width=44, filter=d.blur(16))
    d.path(seam, stroke=mix(light, "#FFFFFF", 0.75), stroke_width=9)
    d.add("</g></g>")
    d.write(f"versus/{name}")


def badge():
    d = Drawing(320)
    d.glow(0, 0, 160, "#FFB03C", 0.9)
    d.path(smooth(ring(12, 128, inner=84), 1), d.radial([("#FFF6C8", 1), ("#FFB03C", 0.9, 0.65), ("#FF5A2A", 0.5, 1)]))
    d.path(smooth(ring(6, 96), 8), d.linear(["#FFF2B0", "#E8941C", "#7A3A08"]), stroke=INK, stroke_width=4)
    d.path(smooth(ring(6, 85), 6), d.linear(["#2A2468", INK]))
    letters = "M-62 -36h22l12 46l12 -46h22l-23 72h-22Z M62 -36v17h-30v10h20l10 10v25l-10 10h-44v-17h33v-11h-19l-10 -10v-24l10 -10Z"
    d.add('<g transform="skewX(-10)">')
    d.path(letters, "#FF7A3C", filter=d.blur(6))
    d.path(letters, d.linear(["#FFFFFF", "#FFE27A", "#FF9A2A"]), stroke="#5A2204", stroke_width=2, stroke_linejoin="round")
    d.add("</g>")
    d.write("versus/badge")


def no_signal():
    d = Drawing(72)
    d.circle(0, 0, 33, "#B01830", stroke="#FFD0D6", stroke_width=3)
    for r in (13, 23, 33):
        d.path(f"M{-r * 0.66:.1f} {16 - r * 0.75:.1f}A{r} {r} 0 0 1 {r * 0.66:.1f} {16 - r * 0.75:.1f}", stroke="#FFFFFF",
               stroke_width=5, stroke_linecap="round")
    d.circle(0, 16, 4, "#FFFFFF")
    for color, width in (("#B01830", 10), ("#FFFFFF", 4)):
        d.path("M-18 -20L18 20", stroke=color, stroke_width=width, stroke_linecap="round")
    d.write("versus_hud/no_signal")


def main():
    side("own", "#4FC8FF", "#12307A", 1)
    side("rival", "#FF5A7A", "#5E1034", -1)
    badge()
    no_signal()


if __name__ == "__main__":
    main()
