// A double tap counts once. Its second half comes within a moment at the same place, where the first one may
// have brought something else: a dialog's background, what lay beneath a dialog, the next price. It presses
// nothing there. Payments and dialogs see to it by themselves.
#pragma once

namespace game {

void ExpectSecondTap();  // what lies under the finger has changed

}  // namespace game
