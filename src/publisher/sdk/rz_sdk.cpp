#include "publisher/sdk/rz_sdk.h"

#include <algorithm>
#include <stdexcept>

#include "publisher/sdk/rz_sdk_behaviour.h"

namespace game {

using engine::Value;

namespace {

bool IsOfKind(char kind, const Value& argument) {
  switch (kind) {
    case 'i':
      return argument.As<int>();
    case 'l':
      return argument.As<int64_t>();
    case 'f':
      return argument.As<float>();
    case 'd':
      return argument.As<double>();
    case 'b':
      return argument.As<bool>();
    default:
      return argument.As<std::string>() || argument.IsNone();  // a text may be missing
  }
}

const SdkOperation& FindOperation(std::string_view name, const std::vector<Value>& arguments, size_t listeners) {
  for (const SdkOperation& operation : SdkOperations()) {
    if (operation.name == name && operation.slots.size() == listeners &&
        std::ranges::equal(operation.arguments, arguments, IsOfKind))
      return operation;
  }
  throw std::invalid_argument("The SDK has no operation " + std::string(name) + " that takes these arguments.");
}

}  // namespace

void RZSDK::Bind() {
  if (cssdkObj) return;
  cssdkObj = engine::NewObject(kReceiver);
  cssdkObj->Add<RZSDKBehaviour>();
  cssdkObj->survivesLoads = true;
  tovricCallImpl = engine::Device::Current().Find("com.lorvekia.tovricCall.TovricCallImpl", "tovricCall");
}

Value RZSDK::Call(std::string_view name, std::vector<Value> arguments, const std::vector<SdkListener>& listeners) {
  const SdkOperation& operation = FindOperation(name, arguments, listeners.size());
  if (name == "setIsOpenCollcetLog") bIsCollcetLog = arguments[0].Or(true);
  if (name == "setExitWindowListen" && !tovricCallImpl) return {};  // the one listener that needs the SDK
  for (size_t i = 0; i < listeners.size(); ++i) slots_[size_t(operation.slots[i])] = listeners[i];

  const std::string_view method = operation.method ? operation.method : name;
  if (!tovricCallImpl || method == SdkOperation::kNoCall) return operation.result;
  if (operation.arguments.ends_with('-')) arguments.pop_back();
  const Value answer = engine::Device::Current().Call(tovricCallImpl, method, arguments);
  return operation.result && answer ? answer : operation.result;
}

void RZSDK::Deliver(SdkSlot slot, const std::string& text) const {
  if (const SdkListener listener = slots_[size_t(slot)]) listener(text);
}

}  // namespace game
