// The kit that screens are made of. A template names widgets and sets their parameters, which stand at the
// top of each file in assets/templates/kit/; code reaches them through a View. To copy from:
// game/devtools/example_quests.cpp.
//
//   kit/screen (#scene)            header, back button; `content` is stacked from the top, `buttons` below it
//   kit/dialog (#small, #large)    the same in a panel; all but the large one are as high as their content
//   ui/button (#yes, #other ...), ui/round_button, kit/price_button, kit/video_button, kit/claim_button
//   kit/tabs, kit/list, kit/empty, ui/list (scrolls fixed content), kit/line (side by side), kit/section
//   kit/card (#ready, #done, #own), kit/task, kit/option, kit/lever, kit/banner (#amber, #teal)
//   kit/bar, kit/chest_row, kit/countdown, kit/balance, kit/badge, kit/lock
//   kit/text (#title, #name, #number, #note, #paragraph), kit/icon, kit/rays
#pragma once

#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/buttons.h"
#include "game/ui/kit/widgets/countdown.h"
#include "game/ui/kit/widgets/list.h"
#include "game/ui/kit/widgets/marks.h"
#include "game/ui/kit/widgets/progress.h"
#include "game/ui/kit/widgets/tabs.h"
