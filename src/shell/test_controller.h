#pragma once
#include <memory>

#include "engine/objects/object.h"

namespace game {

// What a build may bring along to play the game by itself; this one brings none.
struct ITestController {
  virtual ~ITestController() = default;
  virtual bool IsTestMode() const = 0;
  virtual void Prepare(bool overrideLanguage) = 0;  // at the root's creation
  virtual void StartTest() = 0;                     // on the third frame, with everything initialised
  virtual void OnPreUpdate() = 0;
};

class DummyTestController : public ITestController {
 public:
  bool IsTestMode() const override { return false; }
  void Prepare(bool) override {}
  void StartTest() override {}
  void OnPreUpdate() override {}
};

struct FCTestControllerFactory {
  static std::unique_ptr<ITestController> GetInstance() { return std::make_unique<DummyTestController>(); }
};

}  // namespace game
