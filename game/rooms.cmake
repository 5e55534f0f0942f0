# The game's rooms, lowest first.
room(game/core USES engine/tween engine/particles engine/ui engine/net engine/collision engine/skeleton engine/platform)
room(game/battle/field USES game/core engine/collision)        # what all of a battle share
room(game/devtools USES engine/run engine/particles engine/ui)  # test scenes and tools; only in developer builds
