# The game's rooms, lowest first.
room(game/core USES engine/object)
room(game/battle/field USES game/core engine/collision)        # what all of a battle share
