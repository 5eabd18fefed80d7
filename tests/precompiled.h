// What every test reads, compiled once (see precompile() in CMakeLists.txt).
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/precompiled.h"
