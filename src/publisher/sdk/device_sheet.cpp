#include "publisher/sdk/device_sheet.h"

#include "engine/content/resources.h"
#include "engine/interface/button.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/text/localization_manager.h"
#include "shell/main.h"

namespace game {

CLASS(DeviceSheet).MustBind();

void DeviceSheet::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Message", Message)("Accept", Accept)("Decline", Decline);
}

void DeviceSheet::ShowForDeskDevice() {
  if (auto* desk = dynamic_cast<engine::DeskDevice*>(&engine::Device::Current())) desk->OnSheet.Add(&DeviceSheet::Open);
}

void DeviceSheet::Open(const engine::DeskDevice::Sheet& sheet) {
  const auto* page = engine::Resources::Load<engine::SceneObject>("widgets/device_sheet");
  DeviceSheet& shown = *engine::Instantiate(*page, &Main::MainOverlayUI()).Get<DeviceSheet>();
  shown.sheet_ = sheet;
  shown.Message->SetText(L10n::GetText(sheet.text));
  auto offer = [&shown](engine::Button& button, const std::string& label, bool accepts) {
    button.Node().SetActive(!label.empty());
    if (label.empty()) return;
    button.Node().GetBelow<engine::Text>()->SetText(L10n::GetText(label));
    button.OnClick.Add({&shown, [&shown, accepts] { shown.Close(accepts); }});
  };
  offer(*shown.Accept, sheet.accept, true);
  offer(*shown.Decline, sheet.decline, false);
}

DeviceSheet* DeviceSheet::Topmost() {
  DeviceSheet* topmost = nullptr;
  for (engine::SceneObject* child : Main::MainOverlayUI().Children())
    if (auto* sheet = child->Get<DeviceSheet>()) topmost = sheet;
  return topmost;
}

bool DeviceSheet::IsOpen() { return Topmost() != nullptr; }

bool DeviceSheet::OnBackPress() {
  DeviceSheet* topmost = Topmost();
  if (topmost) topmost->Close(false);
  return topmost != nullptr;
}

void DeviceSheet::Close(bool accepted) {
  sheet_.answer(accepted);
  engine::Destroy(&Node());
}

}  // namespace game
