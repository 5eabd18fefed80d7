#include "engine/platform/system.h"

#include <SDL2/SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <thread>

#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/store.h"
#include "engine/text/format.h"

namespace engine {

namespace {

struct State {
  NetworkReach reach = NetworkReach::LocalNetwork;
  std::string clipboard;  // where SDL has none
};
PerRoot<State> state;

bool HasWindows() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) != "offscreen" && std::string_view(driver) != "dummy";
}

}  // namespace

const std::string& System::AppVersion() {
  static const std::string version = "1.0.1";
  return version;
}
const std::string& System::PackageId() {
  static const std::string id = "run.rufo.game";
  return id;
}

std::string System::DeviceId() {
  Store& store = Store::Instance();
  std::string id = store.GetText("System.DeviceId");
  if (id.empty()) {
    Random random(uint64_t(getpid()) ^ uint64_t(DateTime::UtcNow().ticks));
    id = Format("{0:X16}{1:X16}", int64_t(random.Next()), int64_t(random.Next()));
    store.SetText("System.DeviceId", id);
  }
  return id;
}

std::string System::DeviceModel() { return "Desktop"; }

std::string System::OsName() {
  utsname name{};
  uname(&name);
  return std::string(name.sysname) + " " + name.release;
}

int System::ProcessorCount() { return int(std::max(1u, std::thread::hardware_concurrency())); }
int64_t System::MemoryTotal() { return int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE); }
int64_t System::MemoryUsed() {
  int64_t all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * sysconf(_SC_PAGESIZE);
}

NetworkReach System::Reach() { return state->reach; }
void System::SetReach(NetworkReach reach) { state->reach = reach; }

void System::OpenUrl(const std::string& url) {
  if (!url.starts_with("http://") && !url.starts_with("https://")) return LogWarning("Not a web address: " + url);
  Log("Open " + url);
  if (HasWindows()) SDL_OpenURL(url.c_str());
}

void System::SetClipboard(const std::string& text) {
  state->clipboard = text;
  if (HasWindows()) SDL_SetClipboardText(text.c_str());
}

std::string System::Clipboard() {
  if (!HasWindows()) return state->clipboard;
  char* text = SDL_GetClipboardText();
  std::string result = text ? text : "";
  SDL_free(text);
  return result;
}

void System::Vibrate() { Log("Vibrate"); }

}  // namespace engine
