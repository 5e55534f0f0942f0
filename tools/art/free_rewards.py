#!/usr/bin/env python3
"""The mystic shop's robot and the map's video button, in the parts that their skeletons move."""
from icons import GOLD, GREEN, PURPLE, STEEL, Icon, bar, disc
from pen import mirrored, ring


class FigurePart(Icon):
    def write(self, _, zoom=3):
        super().write("free/" + self.name, zoom)


def robot():
    i = FigurePart("robot/body").piece(mirrored([(0, -18), (15, -18, 5), (21, 4, 6), (11, 21, 4), (0, 24)]), PURPLE)
    i.piece(bar(0, -16, 34, 6), GOLD).piece(disc(0, 2, 8), GOLD).core(0, 2, 4.5, "#6FF3FF")
    i.done()
    i = FigurePart("robot/head").piece(bar(0, -19, 2.5, 10), STEEL).piece([(x, y - 24) for x, y in ring(4, 5)], GOLD, radius=0.5)
    i.piece(bar(0, 1, 46, 11, 0, 3), GOLD).piece(bar(0, 0, 38, 29, 0, 11), STEEL, 0.4).dark(bar(0, 1, 30, 18, 0, 7))
    for x in (-7, 7):
        i.lamp(bar(x, 0, 5, 8), "#6FF3FF", 1.2, 2)
    i.done()
    FigurePart("robot/hand").piece(disc(0, 0, 5.5), STEEL, 0.4).piece(bar(0, 5, 9, 3.5, 0, 1), GOLD).done()
    i = FigurePart("robot/gem").piece([(-5, -7), (5, -7), (9, -2), (0, 9), (-9, -2)], PURPLE, 0.5, 0.6)
    i.shine(-4, -5, 4).done()


def video_button():
    i = FigurePart("video/set").stroke([(-12, -27), (0, -15), (12, -27)], 4, STEEL).piece(bar(0, 5, 56, 42, 0, 8), PURPLE)
    i.dark(bar(0, 5, 46, 32, 0, 5)).done()
    i = FigurePart("video/play")
    i.glow(0, 0, 20, "#6CFF9A", 0.7)
    i.piece([(-7, -11), (12, 0), (-7, 11)], GREEN).done()


if __name__ == "__main__":
    robot()
    video_button()
