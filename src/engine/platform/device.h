#pragma once
// The device's own side: the partner's SDK and the host activity, reached by names. Calls answer at once; what comes
// later arrives as a message to a scene object's component, on the main thread, in a later frame, never inside a call.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/value.h"
#include "engine/text/json.h"

namespace engine {

// An object over there, by its class and the static field that holds it ("" for one made by New). Unbound: every call
// answers nothing.
struct DeviceObject {
  std::string className, field;
  explicit operator bool() const { return !className.empty(); }
};

class Device {
 public:
  virtual ~Device() = default;
  static Device& Current();
  static void Use(std::unique_ptr<Device> device);  // until the root ends

  virtual DeviceObject Find(std::string_view className,
                            std::string_view staticField) = 0;  // unbound when there is none
  virtual DeviceObject New(std::string_view className, const std::vector<Value>& arguments) = 0;
  // Arguments keep their kind (32-bit, 64-bit, real, bool, text, nothing): methods over there are told apart by it.
  virtual Value Call(const DeviceObject& object, std::string_view method, const std::vector<Value>& arguments) = 0;

  // A message for the operation `method` (one text) of the components on the scene object `node`; delivered at the
  // begin of a frame, `seconds` later, one after the other. Any thread may send.
  static void Send(std::string node, std::string method, std::string text, float seconds = 0);
  static void DeliverMessages();  // called once a frame by the engine
};

}  // namespace engine
