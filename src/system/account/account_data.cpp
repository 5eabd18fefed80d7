#include "system/account/account_data.h"

#include "data/save/net_login_mgr.h"
#include "data/save/user_requests.h"
#include "engine/content/fields_json.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "engine/storage/store.h"
#include "foundation/logging/file_logger.h"
#include "publisher/sdk_center_manager.h"
#include "shell/main.h"

namespace game {

namespace {

bool IsSuccess(const std::string& answer) {
  try {
    const engine::Json json = engine::Json::Parse(answer);
    const engine::Json* code = json.Find("code");
    return code && code->IsInteger() && code->AsInteger() == 0;
  } catch (const engine::JsonError&) {
    return false;
  }
}

engine::Routine QuitAfterASecond() {
  co_await engine::Seconds{1};
  engine::Log("The account is cancelled: Quit");
  Main::Instance().QuitApp();
}

void OnCancelAnswered(const std::string& answer) {
  if (!IsSuccess(answer)) return;
  AccountData::DeleteLocal();
  Main::Instance().StartRoutine(QuitAfterASecond());
}

}  // namespace

void AccountData::DeleteLocal() {
  const std::string& folder = engine::AppFolders().persistent;
  for (const std::string& name : engine::ListFiles(folder))  // the store's list forgets some when it is damaged
    if (name.starts_with(FileLogger::FileNameStart)) engine::DeleteFile(folder + "/" + name);
  engine::Store::Instance().DeleteAllAndClose();
}

void AccountData::DeleteOnServer() {
  NetMgr& net = NetMgr::Instance();
  net.PostForHttp(Protocol::GM_Del, net.FormatReqStr(engine::RecordText(LoginReqTemp())));
}

void AccountData::DeleteEverywhere() {
  DeleteOnServer();  // first: the player's id may come from the store
  DeleteLocal();
}

// The answer counts also when the player has left the screen by then.
void AccountData::Cancel() { SdkCenterManager::Instance().cancelAccountData(&OnCancelAnswered); }

}  // namespace game
