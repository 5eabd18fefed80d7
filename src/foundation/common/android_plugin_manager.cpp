/*
 * Passes calls by method name to the device side, with one of three targets: the activity found
 * once in Init, an object kept in objects_ under an id, or a new object made for a single call.
 * Objects made by class name and objects fetched from the activity share the one map, so their ids
 * must not clash.
 */
#include "foundation/common/android_plugin_manager.h"

#include "foundation/logging/assert.h"

namespace game {

using namespace engine;

namespace {

constexpr const char* kActivityClass = "run.rufo.host.Player";

DeviceObject NewObjectOf(const std::string& className) {
  DeviceObject object = Device::Current().New(className, {});
  Assert::NotNull(object, "obj");
  return object;
}

}  // namespace

void AndroidPluginManager::Init() {
  activity_ = Device::Current().Find(kActivityClass, "currentActivity");
  Assert::NotNull(activity_, "ActivityObject");
}

Value AndroidPluginManager::ActivityCall(std::string_view method, const Arguments& arguments) {
  return Device::Current().Call(activity_, method, arguments);
}

// The id is also the class name, so only one object of a class can be kept this way. A taken id
// fails before anything is created.
void AndroidPluginManager::AddNewObject(const std::string& objectId) {
  Assert::IsTrue(!objects_.contains(objectId), "There is an object {0} already", objectId);
  objects_[objectId] = NewObjectOf(objectId);
}
void AndroidPluginManager::RemoveObject(const std::string& objectId) { objects_.erase(objectId); }

// The getter's name serves as the key, so later calls reuse the first answer even if the activity
// would now give another object. RemoveObject with that name makes the next call ask again.
Value AndroidPluginManager::CallAnActivityRef(const std::string& getterAndObjectId, std::string_view method,
                                              const Arguments& arguments) {
  if (!objects_.contains(getterAndObjectId)) {
    const Value answer = ActivityCall(getterAndObjectId);
    const DeviceObject* object = answer.As<DeviceObject>();
    Assert::NotNull(object, "obj");
    // Keeps a copy, because the pointer leads into the local answer, which ends with this block.
    objects_[getterAndObjectId] = *object;
  }
  return CallMethod(getterAndObjectId, method, arguments);
}

// An unknown id gives an empty Value and no failure, so a caller that needs the answer must allow
// for an empty one.
Value AndroidPluginManager::CallMethod(const std::string& objectId, std::string_view method,
                                       const Arguments& arguments) {
  auto found = objects_.find(objectId);
  return found == objects_.end() ? Value() : Device::Current().Call(found->second, method, arguments);
}

// Nothing is kept, so state that one call leaves in its object is not there for the next.
Value AndroidPluginManager::CallDirect(const std::string& className, std::string_view method,
                                       const Arguments& arguments) {
  return Device::Current().Call(NewObjectOf(className), method, arguments);
}

// The device side finds a method by the name of its class, whether it belongs to the class or to an object.
Value AndroidPluginManager::CallStaticMethod(const std::string& objectId, std::string_view method,
                                             const Arguments& arguments) {
  return CallMethod(objectId, method, arguments);
}

Value AndroidPluginManager::CallStaticDirect(const std::string& className, std::string_view method,
                                             const Arguments& arguments) {
  return CallDirect(className, method, arguments);
}

}  // namespace game
