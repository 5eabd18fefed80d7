/*
 * Holds a reference to Main per root, set by StartUp and dereferenced by Instance.
 */
#include "shell/main.h"

#include "engine/per_root.h"

namespace game {

namespace {
engine::PerRoot<engine::Ref<Main>> rootObject;
}

Main& Main::Instance() { return **rootObject; }

void Main::StartUp() { *rootObject = this; }

CLASS(Main);

}  // namespace game
