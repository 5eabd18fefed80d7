#include "data/save/app_const.h"

#include "data/save/servers.h"
#include "engine/content/fields_json.h"
#include "engine/content/template_reader.h"
#include "engine/objects/per_root.h"

namespace game {

namespace {

engine::PerRoot<AppConst> appConst;

struct LoadedServers : Servers {
  LoadedServers() {
    if (const engine::Json* settings = engine::ContentDocument("settings/servers"))
      ReadRecord<Servers>(*settings, *this);
  }
};
engine::PerRoot<LoadedServers> servers;

}  // namespace

AppConst& AppConst::Get() { return *appConst; }
Servers& Servers::Get() { return *servers; }

}  // namespace game
