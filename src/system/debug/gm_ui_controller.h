#pragma once
#include "engine/objects/component.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace game {

// Lets a tester type a command that changes the player's state at once:
//
//   gold.500  gems.5  token.5  exp.100  level.1    adds so much
//   item.500001.3                                  adds so many of that item; without a count it takes one
//   passlevel.3  passlevelall.0  guide.0           passes that level, all, or those of the guide
//   leveldiff.2                                    runs use that row of the difficulties
//   gmdel.0                                        asks the server to forget the player
class GmUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  void Close();
  void SendGm();
  static void Run(std::string_view text);  // what isn't a command changes nothing

 private:
  engine::Ref<engine::InputField> inputField;
  engine::Ref<engine::Button> closeBtn, enterBtn;
};

}  // namespace game
