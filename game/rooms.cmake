# The game's rooms, lowest first.
room(game/core USES engine/tween engine/particles engine/ui engine/net engine/collision engine/skeleton engine/platform)
room(game/fx USES game/core engine/sound engine/asset engine/skeleton)  # sounds, shakes, animation, effects
room(game/data USES game/core engine/asset engine/platform)     # the account's data, files and settings; pools by key
room(standin/server USES engine/file LIBS Threads::Threads)     # the game's server, stood in for; knows nothing of the game
room(game/net  USES game/data engine/net engine/platform TESTED_WITH standin/server)  # login and session
room(game/app USES game/net game/data game/fx engine/platform)            # start, scenes, back key, restart; what the next battle is
room(game/ui/notices USES game/app)                              # toasts, the waiting overlay
room(game/ui/popups USES game/ui/notices)                       # dialogs: what they share, and who opens them
room(game/ui/home USES game/ui/popups game/meta/ships)                          # the home screen
room(game/meta/ships USES game/app game/data engine/asset)        # the eight ships: what they are worth by level
room(game/battle/field USES game/core engine/collision)        # what all of a battle share
room(game/battle/bullets USES game/battle/field game/fx engine/clip)  # shots, patterns and what flies
room(game/battle/enemies USES game/battle/field game/battle/bullets game/app game/data game/fx engine/ui)  # levels, waves, regular enemies
room(game/battle/hud USES game/battle/field game/app game/fx game/meta/ships)         # what a battle shows over itself
room(game/battle/player USES game/battle/field game/app game/fx game/meta/ships)  # the ship
room(game/battle/backdrop USES game/battle/field game/app)         # skies, what drifts in them, the camera's follow
room(game/battle/drops USES game/battle/field game/app game/fx)    # bonuses and coins, and who decides what falls
room(game/battle/survivor USES game/battle/drops game/battle/hud game/ui/notices)  # the chapter's run, and its screens
if(NOT CMAKE_BUILD_TYPE STREQUAL "Release")
  room(game/devtools USES engine/run engine/particles engine/ui game/core game/battle/player game/battle/hud game/battle/backdrop game/battle/bullets game/battle/drops game/battle/survivor game/battle/enemies game/ui/home game/net game/data)  # test scenes and tools
endif()
