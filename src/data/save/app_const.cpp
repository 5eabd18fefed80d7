/*
 * Holds the application's constants and server settings, one instance of each per root, handed out
 * through the Get methods.
 */
#include "data/save/app_const.h"

#include "data/save/servers.h"
#include "engine/content/authored_record.h"
#include "engine/objects/per_root.h"

namespace game {

namespace {

engine::PerRoot<AppConst> appConst;

struct LoadedServers : Servers {
  // Filled while being constructed, so Get never returns unread settings.
  LoadedServers() { engine::ReadAuthored<Servers>("settings/servers", *this); }
};
engine::PerRoot<LoadedServers> servers;

}  // namespace

AppConst& AppConst::Get() { return *appConst; }
Servers& Servers::Get() { return *servers; }

}  // namespace game
