"""What happens in each stage. A line has the stage's idea and, after the colon, its turns; campaign.py knows the words.

    wings+rocks   together in one turn        picket*3   three of them        >ring   a warp leads into it

Whatever is new must come alone first. Every fifth stage ends with its boss. Weather, the groups of traps that come by the clock,
stands in assets/config/traps/campaign.json. It names turns by their place in the line, and leaves a boss alone.
"""

# A page of the map: the regular enemies that fly its formations, and its ten stages.
PAGES = [
    ("stinger crab wasp hammer", """
 1 First contact: wings snake arrow curtain wings+snake golden arrow+snake >curtain+wings snake+snake arrow+wings arrow+curtain
 2 Round dance: wheel ring divers wheel+snake heart arrow+ring golden ring+divers >wheel+wings heart+snake divers+wings wheel+heart
 3 The picket line: wings picket pincers picket*2+snake curtain+picket golden >arrow+picket pincers+picket picket*3+wings
 4 Falling stones: arrow rocks rain rain+rocks wheel+picket*2 wings+rocks+picket golden >curtain+rocks+picket ring+rain heart+rocks+picket
 5 The falcon's nest: wings diamond wheel+picket*2 pincers+rain wheel+rocks golden diamond+divers+rain
 6 Shells: curtain+picket tortoise guards tortoise*2+rain+picket >wheel+picket*3 golden guards+rain >arrow+tortoise+picket pincers+tortoise diamond+tortoise+rain
 7 Bull run: wings rammers ram rammers+snake ram*2 heart golden >curtain+ram divers+rammers rammers+rocks wheel+ram*2 arrow+rammers+ram
 8 The treasure ship: eight galleon wings+picket*3 eight+picket golden*2 diamond+divers >guards+rain galleon+divers wheel+picket*3+golden*2
 9 Stowaways: ring scarab pincers scarab*2 arrow+rocks heart+scarab golden wheel+scarab >eight+tortoise scarab*2+curtain wings+scarab*2
10 The long march: march wings+rain march+picket*2 snake+snake golden rammers+eight wings+ram"""),
    ("drill prism anvil orbiter", """
11 Marked lanes: arrow rockets curtain+rockets snake+snake wheel+rockets diamond+rockets golden >guards+picket heart+snake eight+rockets march+rockets wings+tortoise
12 The hornets' nest: wheel hornet wings+snake hornet*2 ring+hornet golden diamond+rain >eight+hornet*2 pincers+hornet*3 march+hornet*2
13 Squatters on the ring: snake+rocks+picket maybug curtain+rocks+picket >heart+picket >arrow+maybug golden >snake+maybug+picket rammers+rocks maybug*2 diamond+maybug
14 The warden: guards arrow+picket warden eight+divers wheel+hornet golden march+tortoise >wings+rockets warden+snake diamond+warden
15 Out of nowhere: ambush wheel+ambush+picket*2 diamond+rockets+picket ambush+picket*2+rain heart+ambush+picket golden ambush+hornet*3 ambush+rammers+rockets
16 Static: wings sparks snake+sparks ring+divers curtain+sparks wheel+sparks march+hornet golden >eight+ram sparks+ambush arrow+sparks diamond+sparks+snake
17 A long stare: snipers gazer wheel+gazer rain+snake gazer*2 diamond+gazer golden snipers+pincers >guards+gazer heart+gazer*2 eight+gazer*3
18 Ringfall: wheels snake+rocks wheels+picket rain+rammers diamond heart+rocks golden >eight+scarab march+rocks wheels+hornet wheels+maybug+rocks
19 The old guard: march veteran guards+tortoise wings+snipers wheels+sparks golden ring+gazer >arrow+rockets veteran+picket*2
20 Crossed blades: cross pincers+pincers+picket*2 >cross+sparks+picket golden wheels+ram+picket*2 cross+rockets+picket*2"""),
    ("prism jelly shard orbiter", """
21 First frost: diamond frost snake+frost wheels curtain+frost golden >ambush+divers eight+frost cross+frost wheels+frost
22 Crystal garden: ring crystals wheel+crystals diamond+gazer snipers+snake eight+crystals golden wings+crystals >march+frost diamond+crystals cross+hornet*2+crystals
23 Mirror wall: guards bastion arrow+rain bastion*2 wheels golden curtain+bastion >eight+crystals guards+bastion*2
24 Field hospital: curtain medic heart+medic wings+rain tortoise+medic golden >wheel+frost march+medic*2
25 Snowflakes: drifters drifters+hornet*2 cross+crystals golden wheels+bastion drifters+frost
26 Slalom: snake+snake dart pincers+dart diamond+gazer dart*2 golden eight+dart >rain+rammers arrow+medic wheel+dart*3
27 Shooting stars: wings stars drifters+stars cross+gazer ring+hornet*2 golden wheels+stars >snipers+dart*2 heart+hornet+stars eight+bastion+stars
28 The web: wheel spider ambush+snake eight+spider golden march+crystals >drifters+gazer spider+maybug
29 The shield bearer: guards+snake aegis diamond+bastion wheels+gazer golden curtain+dart+stars >cross+frost+dart aegis+tortoise
30 The ice fort: fort drifters+dart fort+medic golden eight+spider fort+crystals"""),
    ("jelly moth orbiter mantis", """
31 Open and shut: eight nautilus snake+drifters nautilus*2 heart+gazer golden wheel+nautilus >fort+rain cross+nautilus*2
32 Things unseen: wings manta ambush+manta wheels+manta manta*2 golden eight+manta >cross+divers drifters+manta*2
33 Black tide: snake+snake oil curtain+oil diamond+nautilus rain+oil golden >wheels+hornet*2+oil snipers+manta march+oil cross+nautilus+oil
34 Bad water: ring venom spitter snake+venom arrow+spitter golden >eight+oil wheel+venom spitter*2+drifters
35 Feeding time: hunters hunters+eight fort+manta*2 golden hunters+oil+rain wheels+hunters+gazer
36 Many heads: wheel hydra wings+rain hydra+snake cross golden hunters+nautilus >eight+hydra hydra*2+divers heart+hydra*2
37 The lotus pond: drifters lotus wheel+lotus snake+venom bastion+lotus golden >ring+spitter heart+lotus nautilus*2+lotus
38 The spawning ground: snake+snake queen eight+hunters queen+curtain diamond golden >wheels+scarab snipers+oil queen+cross
39 Blight: arrow+venom blight drifters+spitter wheels golden fort+lotus >wings+hydra blight+snake
40 Dead men's eyes: skull snipers+gazer eight+manta golden hunters+venom skull+gazer*2"""),
    ("drill hammer wasp anvil", """
41 Kindling: arrow embers snake+embers curtain+rocks wheels golden arrow+embers >rammers+rockets cross+embers skull+embers+rocks
42 Hot eggs: wings brooder eight+brooder skull brooder*2 golden rain+embers >guards+brooder wheel+brooder*2
43 Artillery: march howitzer fort+howitzer snake+rockets howitzer*2 golden >wheels+ram pincers+embers guards+howitzer*2
44 The hive: wheel hive wings+hive diamond+hornet hunters+snake golden curtain+hive >eight+howitzer cross+hive
45 Short fuses: sappers sappers+snake skull+brooder golden wheels+hive sappers+embers
46 Under fire: curtain mortar sappers+mortar cross mortar*2 golden eight+mortar >rain+stars march+howitzer+mortar
47 Flea circus: ring flea wheels+flea snake+snake flea*2 golden heart+hive >ambush+brooder wheel+flea*3 eight+flea*2
48 Honeycombs: snake+rocks bee fort+hornet eight+bee wheels+bee golden sappers+gazer >skull+hive bee+maybug
49 The juggler: wheels juggler ring+flea drifters+embers golden skull+mortar >eight+rockets juggler+snake
50 Lord of the flies: crown hunters+hornet*2 crown+hive golden sappers+bee+hornet*2 crown+howitzer"""),
    ("anvil crab prism drill", """
51 The cutting floor: march lasers curtain+lasers wheels snake+lasers golden fort+gazer >eight+lasers crown+lasers wheels+howitzer+lasers
52 Shield wall: guards phalanx wings+phalanx cross phalanx*2 golden march+lasers >wheel+bastion snipers+phalanx*2 crown+phalanx
53 Chain drive: wheel chains arrow+chains snake+howitzer wheels+chains golden >skull+phalanx rain+lasers cross+chains march+chains crown+chains
54 Power cut: curtain mines wings+mines cross+sparks hunters+mines golden >wheels+howitzer snake+chains crown+gazer+mines skull+sparks+mines
55 Heavy freight: march barge galleon+ambush golden guards+barge+rain+gazer fort+divers+mines
56 Between the tines: arrow trident eight+trident snake+snake trident*2 golden cross+chains >wings+barge wheel+trident
57 Loose gears: wheels pinwheel ring+pinwheel skull pinwheel*2 golden march+mines >eight+phalanx wheels+pinwheel*2
58 The dynamo: snake+sparks dynamo wheel+mines crown golden ambush+trident >curtain+sparks dynamo+snake
59 The sawmill: pincers+chains ripsaw wheels+pinwheel*2 fort+trident golden sappers+trident+rain >hunters+lasers ripsaw+wheel+chains
60 The lighthouse: wings beacon eight+beacon golden crown+trident beacon*2+march"""),
    ("shard prism moth jelly", """
61 Haunted: ambush wraith wheel+wraith skull wraith+manta golden ambush+beacon >eight+frost drifters+wraith*2
62 Mischief: ring imp snake+imp crown imp*2 golden wheels+flea >ambush+mines heart+imp*2
63 Turncoats: wings rogue-hornet eight+snake rogue-halo diamond+imp golden curtain+rogue-hornet >wheels+wraith arrow+rogue-halo
64 Thin air: cross depower snake+depower fort+beacon wheels+depower golden >hunters+crystals ring+pinwheel crown+depower skull+imp+depower
65 The duellist: pincers+dart rogue-lancet skull+wraith golden wheel+rogue-lancet ambush+imp*2
66 The glutton: eight maw skull+maw snake+depower maw*2 golden heart+lotus >wheels+stars curtain+maw*2
67 Hammer and saw: march rogue-bulwark cross+snake+picket*2 rogue-ripsaw guards+maw golden wheel+rogue-bulwark >fort+chains eight+rogue-ripsaw
68 The tempest: rain+sparks rogue-tempest wheels+beacon diamond+wraith golden snake+rogue-tempest >drifters+stars crown+rogue-tempest eight+wraith
69 The reaper: skull reaper ambush+wraith eight+venom golden hunters+imp >skull+depower reaper+manta
70 Mirror images: wheels rogue-ronin pincers+manta*2 golden cross+rogue-ronin wings+hydra"""),
    ("mantis shard hammer orbiter", """
71 Ricochet: eight rogue-knuckle wheels+pinwheel crown+dart snake+rogue-knuckle golden >fort+bastion pincers+pinwheel*2 arrow+rogue-knuckle
72 The chrysalis: snake+scarab brooder+wheel chrysalis heart+scarab golden eight+hydra >wings+hive chrysalis+snake
73 The sky falls: rain+rocks arrow+rockets wheels+stars snake+snake cross+hive golden >eight+crystals rain+lasers skull+chains crown+rocks+rockets wheel+oil+stars
74 The unbreakable: fort guards+lotus >wheel+tortoise curtain+nautilus golden snake+barge >march+bastion aegis+snake
75 A cage of light: wings+gazer wings+trident snipers+lasers golden wheels+beacon crown+gazer
76 Council of war: arrow+snake warden wheels dynamo golden blight >cross+rockets juggler+veteran
77 Four elements: wheel+sparks snake+embers diamond+frost eight+venom golden sparks+frost >wheels+venom crown+sparks+embers
78 The lost squadron: wings+rogue-hornet wheel+rogue-lancet cross snake+rogue-halo heart+rogue-ripsaw golden eight+rogue-bulwark >march+rogue-ronin crown+rogue-tempest wheels+rogue-knuckle
79 Night flowers: ring+drifters wheels+crystals spider+bee heart+mortar golden ambush+stars >snipers+maw reaper+ring
80 The last eclipse: crown+hive >wheels+manta skull+howitzer golden >ripsaw+snake"""),
]

# The stations of the first six pages: crowds to harvest.
CHALLENGES = """
 1 Gold rush: golden snake+snake wheel+golden heart golden*2 arrow+snake >wheel+wings diamond+golden golden*3
 2 Convoy: snake+snake galleon eight+golden march+snake golden*2 >diamond+scarab wheel+rocks galleon+golden*2
 3 The ice mine: diamond+snake wheels+rocks cross+golden scarab*2 eight+rocks >wheels+golden heart+maybug golden*3
 4 Pearl divers: divers+snake drifters+golden fort+snake wheels+golden galleon >eight+scarab heart+crystals golden*3+snake
 5 Salvage: skull+snake wheels+rocks galleon+golden fort+queen eight+golden >march+scarab cross+hydra galleon+golden*2
 6 The mint: crown+golden wheels+snake march+hive galleon+golden sappers+snake >fort+bee eight+golden*2 crown+galleon"""

# Heroic stages go through these in turn, against the clock. Each draws its formations A, B and C, its special enemies S and T, its trap X and
# its captain K from what the campaign has shown by then.
HEROIC = """
 1 Sprint: A B+S C A+X B+C T+A B+S+T
 2 Siege: A+X S*2 B+X C+T A+B+X S+T+C
 3 Menagerie: S+A T+B S*2 C+X T*2+A S*2+T
 4 Flood: A+B B+C C+A+X A+S B+B A+B+T
 5 Duel: A B+S C+X A+T >K+B"""
