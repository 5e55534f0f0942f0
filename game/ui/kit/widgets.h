// The kit that screens are made of. A template names widgets and sets their parameters, which stand at the
// top of each file in assets/templates/kit/ and ui/; code reaches them through a View. To copy from:
// game/devtools/examples/quests.cpp.
//
//   kit/screen (#scene)            header and back button; `content` is stacked from the top, then `buttons`
//   kit/dialog (#small, #large)    the same in a panel; all but the large one are as high as their content
//   kit/price_button, kit/play_button, kit/video_button, kit/claim_button, kit/lever, kit/tabs, kit/list
//   kit/empty, kit/task, kit/option, kit/banner (#amber, #teal), kit/bar, kit/chest_row, kit/countdown
//   kit/balance, kit/badge, kit/lock, kit/wallet, kit/spin_bar, kit/top_bar, kit/offline
//   kit/reward_cell (#button), kit/reward_row, kit/item_cell, kit/drone_part_cell, kit/gift_cell,
//   kit/gift_chest, kit/stage_rewards; rewards are paid through claim_flow.h
//
// Plain parts, which need no code of the game:
//
//   ui/button (#yes, #no, #other, #gold), ui/round_button, ui/input_field, ui/slider, ui/toggle
//   ui/text (#title, #name, #number, #note, #paragraph), ui/icon, ui/rays, ui/section (a heading)
//   ui/card (#ready, #done, #own), ui/row (side by side), ui/list (scrolls fixed content)
#pragma once

#include "game/ui/kit/cells/item_cell.h"
#include "game/ui/kit/cells/reward_cell.h"
#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/buttons.h"
#include "game/ui/kit/widgets/countdown.h"
#include "game/ui/kit/widgets/list.h"
#include "game/ui/kit/widgets/marks.h"
#include "game/ui/kit/widgets/progress.h"
#include "game/ui/kit/widgets/tabs.h"
