#pragma once
// Calls into the device side, on its current activity or on objects that are kept by an id. Those calls answer nothing
// while no object is kept.
#include <map>
#include <string>
#include <vector>

#include "engine/platform/device.h"
#include "foundation/threading/singleton.h"

namespace game {

// Unused in this edition.
class AndroidPluginManager : public Singleton<AndroidPluginManager> {
 public:
  using Value = engine::Value;
  using Arguments = std::vector<Value>;

  Value ActivityCall(std::string_view method, const Arguments& arguments = {});
  void AddNewObject(const std::string& objectId);  // of the class of that name; one for each id
  void RemoveObject(const std::string& objectId);
  // On the object that the activity's method of that name gives; it is asked once.
  Value CallAnActivityRef(const std::string& getterAndObjectId, std::string_view method,
                          const Arguments& arguments = {});
  template <class T>
  std::vector<T> CallAnActivityRefGetArray(const std::string& getterAndObjectId, std::string_view method) {
    return CallAnActivityRef(getterAndObjectId, method).Or(std::vector<T>());
  }
  Value CallMethod(const std::string& objectId, std::string_view method, const Arguments& arguments = {});
  static Value CallDirect(const std::string& className, std::string_view method, const Arguments& arguments = {});
  // The same two for a method of the object's class.
  Value CallStaticMethod(const std::string& objectId, std::string_view method, const Arguments& arguments = {});
  static Value CallStaticDirect(const std::string& className, std::string_view method, const Arguments& arguments = {});

 protected:
  void Init() override;

 private:
  engine::DeviceObject activity_;
  std::map<std::string, engine::DeviceObject, std::less<>> objects_;
};

}  // namespace game
