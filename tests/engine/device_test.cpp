// The desktop's device side: listed answers at once, its messages in later frames.
#include <gtest/gtest.h>

#include "engine/platform/desk_device.h"
#include "engine/test_world.h"

namespace engine {
namespace {

class Receiver : public Component {
 public:
  void Hear(const std::string& text) { heard += text + ";"; }
  std::string heard;
};
CLASS(Receiver).Call("Hear", &Receiver::Hear);

TEST(Device, AnswersAtOnceAndSendsLater) {
  TestWorld world({{"device/sdk.json", R"({ "login": { "result": true, "messages": [
      { "node": "Sdk", "method": "Hear", "text": { "id": 7 } }, { "node": "Sdk", "method": "Hear", "text": "late", "after": 0.5 } ] } })"}});
  Receiver& receiver = NewObject("Sdk").Add<Receiver>();
  auto& device = dynamic_cast<DeskDevice&>(Device::Current());
  DeviceObject entry = device.Find("sdk.Entry", "instance");
  EXPECT_EQ(device.Call(entry, "login", {}).Or(false), true);
  EXPECT_TRUE(device.Call(entry, "other", {1, "x"}).IsNone());
  EXPECT_EQ(receiver.heard, "");
  world.Frames();
  EXPECT_EQ(receiver.heard, "{\"id\":7};");
  world.Run(0.5);
  EXPECT_EQ(receiver.heard, "{\"id\":7};late;");

  device.AnswerNext("login", {});
  EXPECT_TRUE(device.Call(entry, "login", {}).IsNone());  // silence, once
  world.Run(1);
  EXPECT_EQ(receiver.heard, "{\"id\":7};late;");
  EXPECT_TRUE(device.Call({}, "login", {}).IsNone());
  Device::Send("Nobody", "Hear", "");
  world.Frames();
  EXPECT_NE(world.Errors().find("Nobody"), std::string::npos);
}

TEST(Device, AnswersByKindsEchoesArgumentsAndSigns) {
  TestWorld world({{"device/sdk.json", R"json({ "receiver": "Sdk", "sign": { "signs": true },
      "show": { "result": { "any": true } },
      "show(int,text)": { "sheet": { "text": "Sure?", "accept": { "messages": [ { "method": "Hear", "text": "$1" } ] } } } })json"}});
  Receiver& receiver = NewObject("Sdk").Add<Receiver>();
  auto& device = dynamic_cast<DeskDevice&>(Device::Current());
  const DeviceObject entry = device.Find("sdk.Entry", "instance");
  device.OnSheet.Add(&receiver, [](const DeskDevice::Sheet& sheet) { sheet.answer(true); });
  EXPECT_EQ(device.Call(entry, "show", {1, 2}).ToText(), R"({"any":true})");
  EXPECT_TRUE(device.Call(entry, "show", {1, "yes"}).IsNone());
  world.Frames();
  EXPECT_EQ(receiver.heard, "yes;");
  // The second test case of RFC 2202.
  EXPECT_EQ(device.Call(entry, "sign", {"what do ya want for nothing?", "Jefe"}).ToText(),
            "7/zfauXrL6LSdBbV8YTfnCWafHk=");
}

}  // namespace
}  // namespace engine
