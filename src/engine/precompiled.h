// What nearly every source file reads, compiled once (see precompile() in CMakeLists.txt). A change to any of these
// rebuilds everything, so only headers that seldom change belong here. Files still include what they use.
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
