# The rooms above the engine, lowest first. A room includes only what it USES, and what those use; ./check holds that.
# State stands below screens; no battle room uses a screen room, and no screen room a battle room.

# What the game and its server say to each other, and the server stood in for. Neither knows the game.
room(protocol PLAIN USES engine/value)

room(standin/server PLAIN USES protocol engine/file LIBS Threads::Threads)

# What everything stands on.
room(game/core USES engine/tween engine/particles engine/ui engine/net engine/collision engine/skeleton engine/platform)

# Sounds, shakes, animation, effects.
room(game/fx USES game/core engine/sound engine/asset engine/skeleton)

# The account's data, files and settings; pools by key; deeds.
room(game/data USES game/core protocol engine/asset engine/platform)

# Login, session and requests.
room(game/net USES game/data TESTED_WITH standin/server)

# Start, scenes, back key, restart; what the next battle is.
room(game/app USES game/net game/fx)

# Ads, analytics, notifications, languages.
room(game/services PLAIN USES game/app)

# State: what a player has and has done. Data, rules and messages; no screens.
room(game/state/rewards PLAIN USES game/services)

room(game/state/progress PLAIN USES game/state/rewards)

room(game/state/chapter PLAIN USES game/state/progress)

room(game/state/ships PLAIN USES game/state/chapter TESTED_WITH standin/server game/state/drones)

room(game/state/drones PLAIN USES game/state/ships)

room(game/state/shop PLAIN USES game/state/drones game/state/chapter TESTED_WITH game/state/pvp)

room(game/state/liveops PLAIN USES game/state/shop TESTED_WITH standin/server)

room(game/state/social PLAIN USES game/state/drones)

room(game/state/pvp PLAIN USES game/state/social game/state/liveops TESTED_WITH standin/server)

# Toasts and the waiting overlay.
room(game/ui/notices PLAIN USES game/services)

# What dialogs share, and the registry that opens them.
room(game/ui/popups PLAIN USES game/ui/notices)

# The widgets and the claim flow that every screen is made of.
room(game/ui/kit PLAIN USES game/ui/popups game/state/drones game/state/chapter game/state/social)

# Small interfaces that all of a battle share.
room(game/battle/field USES game/core game/data)

# Shots, patterns and what flies.
room(game/battle/bullets USES game/battle/field game/fx engine/clip)

# Skies, what drifts in them, the camera's follow.
room(game/battle/backdrop USES game/battle/field game/app)

# The ship.
room(game/battle/player USES game/battle/field game/state/ships)

# Levels, waves, regular and special enemies.
room(game/battle/enemies USES game/battle/bullets game/app)

# Bonuses and coins, and who decides what falls.
room(game/battle/drops USES game/battle/enemies game/state/ships game/state/progress TESTED_WITH standin/server)

# What a battle shows over itself.
room(game/battle/hud USES game/battle/drops game/battle/player game/ui/kit)

# What mini-bosses, bosses, captains and traps share.
room(game/battle/fight USES game/battle/enemies game/battle/backdrop game/battle/drops)

room(game/battle/miniboss USES game/battle/fight TESTED_WITH game/battle/drones)

room(game/battle/captains USES game/battle/fight)

room(game/battle/bosses USES game/battle/miniboss TESTED_WITH game/battle/drones)

# The fleet's drones, their pickups and their bars.
room(game/battle/drones USES game/battle/backdrop game/battle/enemies game/battle/drops game/battle/player game/state/drones game/state/chapter)

# Level traps, trap groups and their schedules.
room(game/battle/traps USES game/battle/fight game/battle/drones)

# Equipment and wings in battle.
room(game/battle/gear USES game/battle/bullets game/battle/player game/battle/drops)

# The chapter's run, and its screens.
room(game/battle/survivor USES game/battle/player game/battle/enemies game/battle/drops game/battle/hud game/ui/kit)

# The run's skills.
room(game/battle/skills USES game/battle/survivor game/battle/drones)

# How a stage of the wave modes ends.
room(game/battle/results PLAIN USES game/battle/hud game/battle/drones game/ui/kit game/state/liveops)

# Campaign stages and the side modes.
room(game/battle/modes USES game/battle/results game/battle/traps game/battle/player)

# The battle of two players.
room(game/battle/versus USES game/battle/modes game/state/pvp TESTED_WITH standin/server)

# Screens.
room(game/meta/ships PLAIN USES game/ui/kit game/state/shop TESTED_WITH game/meta/shop)

room(game/meta/chapter PLAIN USES game/ui/kit game/state/liveops)

room(game/meta/shop PLAIN USES game/ui/kit game/state/shop TESTED_WITH game/meta/liveops standin/server game/meta/ships)

room(game/meta/liveops PLAIN USES game/ui/kit game/state/liveops TESTED_WITH game/home game/meta/shop game/meta/chapter game/meta/campaign game/meta/ships game/social game/battle/survivor standin/server)

room(game/meta/campaign PLAIN USES game/ui/kit game/state/liveops TESTED_WITH game/battle/enemies game/meta/chapter game/meta/ships game/meta/shop standin/server)

room(game/social PLAIN USES game/meta/ships game/state/pvp TESTED_WITH game/home game/meta/chapter game/meta/campaign game/battle/survivor standin/server)

room(game/pvp PLAIN USES game/ui/kit game/state/pvp TESTED_WITH game/social standin/server)

# The hub and the login screen; it opens everything by key.
room(game/home PLAIN USES game/ui/kit game/state/pvp game/state/shop TESTED_WITH game/pvp game/meta/liveops game/social game/meta/chapter game/meta/campaign game/meta/ships game/meta/shop game/battle/survivor)

# Test scenes, the gallery and tools. It may use every room.
if(NOT CMAKE_BUILD_TYPE STREQUAL "Release")
  get_property(below GLOBAL PROPERTY ROOMS)
  list(FILTER below EXCLUDE REGEX "^standin/")
  room(game/devtools PLAIN USES ${below} TESTED_WITH standin/server)
endif()
