#pragma once
#include <deque>
#include <map>
#include <string>
#include <string_view>

#include "foundation/threading/singleton.h"
#include "shell/enums.h"

namespace game {

struct ShowMessageInfo {
  ShowMsgType type = ShowMsgType::DefaultMsg;
  std::string valueStr;
  int color = 0;  // of PlayAttrMsg: 1 for a gain
};

// Toasts, from any feature with one call: CreateShowMsgManager::CreateByName(ShowMsgType::ShowMsg, "金币不足", 0). They
// wait in line and appear one by one, every half second, but at once while a video stops the time; a notice that
// already waits isn't added again, but two equal gains of an attribute are two. Each kind has its template, named as
// its class; what has played to its end is used again.
class CreateShowMsgManager : public Singleton<CreateShowMsgManager> {
 public:
  static void CreateByName(ShowMsgType type, std::string_view text, int color);
  static void ShowInfo(const ShowMessageInfo& info);                                 // at once
  static void EnQueueus(const std::string& name, engine::SceneObject& toastObject);  // free to be used again
  void playList(float elapsed);
  static engine::SceneObject* LoadTemplate(const char* module, const std::string& name);  // null after an error line

  std::deque<ShowMessageInfo> list;
  int timeId = -1;  // of the timer that runs while messages wait

 private:
  template <class T, class... A>
  void Show(const A&... arguments);

  static constexpr int kMostToasts = 11;  // of a kind; more at once are dropped
  std::map<std::string, std::deque<engine::Ref<engine::SceneObject>>> dicPoolForShowMsg;
  std::map<std::string, int> dicShowMsgCount;  // made so far
};

}  // namespace game
