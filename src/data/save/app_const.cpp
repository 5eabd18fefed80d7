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
    const engine::Json* settings = engine::ContentDocument("settings/servers");
    if (!settings) return;
    engine::ReadOptions options;
    options.strictNames = true;
    options.fault = [](int line, const std::string& place, const std::string& reason) {
      engine::ReportContent("settings/servers.json", line, place, reason);
    };
    ReadRecord<Servers>(*settings, *this, options);
  }
};
engine::PerRoot<LoadedServers> servers;

}  // namespace

AppConst& AppConst::Get() { return *appConst; }
Servers& Servers::Get() { return *servers; }

}  // namespace game
