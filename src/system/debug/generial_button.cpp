/*
 * Makes a button for each configured name and, on a click, calls the matching SDK operations with
 * arguments invented from their signatures. StartUp binds the SDK before it adds the first button.
 * ButtonAction looks the name up among SdkOperations, and a name that isn't there leaves only the
 * first log line.
 */
#include "system/debug/generial_button.h"

#include "engine/interface/button.h"
#include "engine/interface/text.h"
#include "engine/platform/log.h"
#include "publisher/sdk/rz_sdk.h"
#include "shell/lists/cells.h"

namespace game {

CLASS(GenerialButton).MustBind();

namespace {

// The kinds are those of SdkOperation::arguments.
engine::Value MadeUpArgument(char kind, int position) {
  switch (kind) {
    case 'i':
      return position;
    case 'l':
      return int64_t(0);
    case 'f':
      return 0.0f;
    case 'd':
      return 0.0;
    case 'b':
      return false;
    default:
      return "param" + std::to_string(position);
  }
}

}  // namespace

void GenerialButton::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("TestButton", TestButton)("SDkMethod", SDkMethod);
}

void GenerialButton::StartUp() {
  RZSDK::Instance().Bind();
  for (const std::string& name : SDkMethod) {
    auto& button = AddCell<engine::Button>(Node(), *TestButton);
    button.Node().SetName(name);
    button.Node().GetBelow<engine::Text>()->SetText(name);
    button.OnClick.Add(this, [name] { ButtonAction(name); });
  }
}

void GenerialButton::ButtonAction(const std::string& methodName) {
  engine::LogError("SDK test: " + methodName);  // as errors, which a phone's console shows in a release too
  for (const SdkOperation& operation : SdkOperations()) {
    if (operation.name != methodName) continue;
    std::vector<engine::Value> arguments;
    // The size before the push is the argument's position, so the kinds i, b, i give 0, false, 2.
    for (char kind : operation.arguments) arguments.push_back(MadeUpArgument(kind, int(arguments.size())));
    engine::LogError("SDK test: calling " + methodName);
    // The listeners are empty, but their number has to match the operation's callback slots.
    RZSDK::Instance().Call(methodName, arguments, std::vector<SdkListener>(operation.slots.size()));
    engine::LogError("SDK test: called " + methodName);
  }
}

}  // namespace game
