// For test programs.
#pragma once

#include "engine/precompiled_object.h"

#include <gtest/gtest.h>
