#include "shell/overlays/create_show_msg_manager.h"

#include <algorithm>

#include "data/assets/rz_resouces_path.h"
#include "data/assets/rz_resource_manager.h"
#include "engine/objects/time.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "foundation/threading/timer_manager.h"
#include "shell/main.h"
#include "shell/overlays/show_msg.h"

namespace game {

using engine::SceneObject;

SceneObject* CreateShowMsgManager::LoadTemplate(const char* module, const std::string& name) {
  SceneObject* tree = RZResourceManager::Instance().LoadUIPrefab(module, name);
  if (!tree) engine::LogError(engine::Format("※警告！！！未加载到资源文件{0}，请检查类名与预制体名是否相同！", name));
  return tree;
}

void CreateShowMsgManager::CreateByName(ShowMsgType type, std::string_view text, int color) {
  // A video is awaited, and the timers stand still.
  if (engine::Time::Scale() == 0) return ShowInfo({type, std::string(text), color});
  auto& self = Instance();
  const auto isSame = [&](const ShowMessageInfo& info) { return info.type == type && info.valueStr == text; };
  if (type == ShowMsgType::ShowMsg && std::ranges::any_of(self.list, isSame)) return;
  self.list.push_back({type, std::string(text), color});
  if (self.timeId != -1) return;
  self.timeId = TimerManager::Instance().DoTimer(0.5f, {&self, &CreateShowMsgManager::playList}, 0);
}

void CreateShowMsgManager::playList(float) {
  if (list.empty()) return;
  ShowMessageInfo info = std::move(list.front());
  list.pop_front();
  ShowInfo(info);
  if (!list.empty()) return;
  TimerManager::Instance().Remove(timeId);
  timeId = -1;
}

void CreateShowMsgManager::ShowInfo(const ShowMessageInfo& info) {
  switch (info.type) {
    case ShowMsgType::DefaultMsg:
    case ShowMsgType::ShowMsg:
      return Instance().Show<ShowMsg>(info.valueStr);
    case ShowMsgType::PlayAttrMsg:
      return Instance().Show<PlayAttrMsg>(info.valueStr, info.color);
  }
}

template <class T, class... A>
void CreateShowMsgManager::Show(const A&... arguments) {
  const std::string& name = engine::ClassOf<T>().Name();
  auto& free = dicPoolForShowMsg[name];
  while (!free.empty() && !free.front()) free.pop_front();  // the interface they hung in is gone
  engine::Ref<SceneObject> toast;
  if (!free.empty()) {
    toast = free.front();
    free.pop_front();
  } else {
    int& made = dicShowMsgCount[name];
    if (made >= kMostToasts) return;
    ++made;
    SceneObject* original = LoadTemplate(RZResoucesPath::MODULE_SHOWMSG_PATH, name);
    if (!original) return;
    toast = engine::Instantiate(*original, &Main::MainOverlayUI());
  }
  toast->SetLastSibling();
  toast->Get<T>()->showMsgString(arguments...);
}

void CreateShowMsgManager::EnQueueus(const std::string& name, SceneObject& toastObject) {
  Instance().dicPoolForShowMsg[name].push_back(toastObject);
}

}  // namespace game
