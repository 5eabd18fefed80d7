#pragma once
// Waits are stored as the local moment at which they end, a text under a key of its own.
#include "engine/platform/date_time.h"

namespace game {

// The earliest time stands for none, also in place of a text that can't be read.
engine::DateTime LoadTime(std::string_view key);
void StoreTime(std::string_view key, engine::DateTime time);

// A device's clock that was ahead when a wait began must not lengthen it. `latest` is when the wait would end if it
// began now; an end beyond that becomes it. True when it did: the caller stores the end.
bool KeepWait(engine::DateTime& end, engine::DateTime latest);
void KeepWait(std::string_view key, engine::DateTime& end, engine::DateTime latest);  // stores it, too

}  // namespace game
