#include "engine/ui/button.h"

namespace engine {

DESCRIBE(Button, onClick);

}  // namespace engine
