#pragma once
#include "engine/objects/component.h"
#include "shell/enums.h"

namespace engine {
class Camera;
class RawImage;
}  // namespace engine

namespace game {

class FCCharacterController;
struct ClipInfo;

// Shows the selected hero in menus: a camera of its own draws him into a texture, which a screen displays. It also puts
// him where each kind of screen wants him, and lets a finger turn him. It lives as long as the app.
class RTCharacterMgr : public engine::Component {
 public:
  using UIType = CharacterUIType;
  static constexpr int kHeroMask = 1 << 8;  // for cameras: the layer of heroes

  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void Init();  // takes the selected hero
  void SetCameraState(bool on);
  void AddCharacterToRT(engine::RawImage& image, UIType type);
  void ShowRufoInfo(ShowUIType layout);  // poses him for it
  void SetASMState(bool onFoot);         // else on his skate
  void PickIdleAnimation();              // a tap on him: he does something

  void SetGameState(bool on);
  bool GetGameState() const { return m_gamePlay; }  // from the start of a run until its scene is cleaned up
  void ResetEnableInteraction() { m_enableInteraction = false; }
  bool IsEnableInteraction() const { return m_enableInteraction; }
  engine::Vec3 SaveMeCameraPosition() const;  // beside the run, so that fog and bend don't reach him

  engine::Ref<engine::Camera> camera_model;
  engine::Ref<engine::SceneObject> model_parent;  // holds him before that camera
  engine::Ref<FCCharacterController> characterController;
  bool InMask = false;  // a finger is on him, and may turn him
  float x = 0;          // his yaw, in degrees

 private:
  void PoseForSaveMe();
  void OnPlayAnimation(const ClipInfo* clip);

  float xSpeed = 100;
  bool IsNotSkate = true;
  bool m_enableInteraction = false;  // he can be turned
  bool m_gamePlay = false;
};

}  // namespace game
