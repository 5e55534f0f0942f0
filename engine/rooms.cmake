# The engine's rooms, lowest first. None of them knows the game.
room(engine/value)                                             # JSON, ordered map, text formatting, date-time, log
room(engine/math      USES engine/value)                       # vectors, curves, eases, random sources, noise
room(engine/event     USES engine/value)                       # references, callbacks, events, tokens, services
room(engine/time      USES engine/event engine/math)           # clock, routines, delays
room(engine/file      USES engine/time LIBS Threads::Threads OpenSSL::Crypto)  # files, preferences, saves
room(engine/object    USES engine/time engine/file)            # objects, components, templates, pools, scenes, the game
room(engine/net       USES engine/object LIBS CURL::libcurl OpenSSL::SSL Threads::Threads)
room(engine/asset     USES engine/object engine/file)
room(engine/tween     USES engine/object)
room(engine/clip      USES engine/tween)                      # clip players: named states, triggers, events
room(engine/collision USES engine/object)
room(engine/sound     USES engine/tween engine/asset LIBS PkgConfig::SDL)
room(engine/platform  USES engine/object engine/file LIBS PkgConfig::SDL)
room(engine/draw      USES engine/tween engine/asset LIBS PkgConfig::GL PkgConfig::SDL)
room(engine/particles USES engine/draw)                       # emitters and effects
room(engine/input     USES engine/draw LIBS PkgConfig::SDL)
room(engine/skeleton  USES engine/draw engine/asset)
room(engine/text      USES engine/draw engine/asset engine/platform LIBS PkgConfig::FONT)
room(engine/ui        USES engine/draw engine/text engine/input engine/tween engine/collision engine/platform)
room(engine/run       USES engine/ui engine/sound engine/skeleton engine/particles engine/clip engine/collision engine/net engine/platform engine/input LIBS PkgConfig::SDL)  # the program: switches and main loop
