#!/usr/bin/env python3
"""The battle pass's crest in its free and premium look, its level marks, the achievements' medals, and letters."""
from icons import BLUE, CYAN, GOLD, PURPLE, RED, SIGN, STEEL, Icon, bar, disc
from pen import Drawing, Tone, flipped, ring

DIM = Tone("#5C6AA8", "#28336E", "#121636", "#7C8CC4")
MEDALS = [Tone("#FFD8B0", "#D08A50", "#5A2C10", "#FFFFFF"), Tone("#FFFFFF", "#A8B8DC", "#3C4A78", "#FFFFFF"), GOLD, CYAN, BLUE, PURPLE]


def wings(name, metal):
    d = Drawing(260, 150)
    d.glow(0, 0, 72, "#FFC93C" if metal is GOLD else "#6FA8FF", 0.5, stretch=1.7)
    for feather in ([(30, 22), (84, 20), (70, 42), (26, 44)], [(34, -4), (108, -16), (94, 14), (32, 20)], [(30, -30), (126, -58), (112, -22), (34, -6)]):
        d.plate(feather, metal, 1.8, radius=3)
        d.plate(flipped(feather), metal, 1.8, radius=3)
    d.write(f"passes/wings_{name}", 2)


def hexagon(name, metal, heart):
    d = Drawing(112)
    d.plate(ring(6, 52, 0), metal, 2.2, radius=6)
    d.plate(ring(6, 41, 0), heart, 1.6, light=-0.5, radius=4)
    d.write(f"passes/hexagon_{name}", 2)


def medals():
    """One for each milestone; the later ones have more points."""
    for step, tone in enumerate(MEDALS):
        d = Drawing(112)
        d.plate(ring(6 + 2 * step, 53, 0, 43), tone, 1.4, radius=2)
        d.circle(0, 0, 37, d.radial(["#2C3A7A", "#0B0E2C"]), stroke="#0B0E2C", stroke_width=2)
        d.write(f"passes/medal{step}", 2)
    d = Drawing(112)
    d.circle(0, 0, 33, "none", stroke="#3DDC84", stroke_width=6)
    d.write("passes/ring", 2)


class PassIcon(Icon):
    def write(self, _, zoom=2):
        super().write("passes/" + self.name, zoom)


def letters():
    i = PassIcon("letter").piece(bar(0, 2, 54, 38, 0, 4), SIGN, light=0.4)
    i.piece([(-26, -16), (26, -16), (0, 8)], STEEL, light=0.5).piece(disc(0, 5, 7), RED).done()
    i = PassIcon("letter_read").piece([(-26, -6), (0, -27), (26, -6)], DIM).piece(bar(0, -3, 38, 32), SIGN, light=0.5)
    i.dark(bar(0, -11, 26, 2.5)).dark(bar(0, -5, 26, 2.5)).piece([(-27, -6), (0, 11), (27, -6), (27, 26), (-27, 26)], STEEL).done()


if __name__ == "__main__":
    wings("paid", GOLD)
    wings("free", STEEL)
    hexagon("paid", GOLD, PURPLE)
    hexagon("free", STEEL, BLUE)
    hexagon("locked", DIM, DIM)
    medals()
    letters()
