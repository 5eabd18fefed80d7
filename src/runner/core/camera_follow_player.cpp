#include "runner/core/camera_follow_player.h"

#include "engine/world.h"

namespace game {

CLASS(CameraFollowPlayer);

void CameraFollowPlayer::Init() { engine::Unbuilt("the run's camera"); }
void CameraFollowPlayer::setCameraState(bool active) { Node().SetActive(active); }

}  // namespace game
