#include "runner/character/motion/obstacles_passed.h"

#include "progression/missions/runner_task_data_manager.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/track/obstacles/collidable_object.h"
#include "shell/main.h"

namespace game {

static void Count(GoalType goal, size_t amount) {
  Main::Instance().runnerTaskDataManager->TryToUpdateGoal(goal, int(amount));
}

ObstaclesPassed::ObstaclesPassed() {
  slidUnder_.reserve(20);
  below_.reserve(20);
  takeOff_.reserve(20);
}

void ObstaclesPassed::SlideUnder(const CollidableObject& obstacle) {
  if (std::find(slidUnder_.begin(), slidUnder_.end(), obstacle.Id()) == slidUnder_.end())
    slidUnder_.push_back(obstacle.Id());
}

void ObstaclesPassed::EndSlide() {
  if (slidUnder_.empty()) return;
  Count(GoalType::SlideUnderObstacles, slidUnder_.size());
  slidUnder_.clear();
}

void ObstaclesPassed::JumpOver(CollisionController& collision, engine::Vec3 position) {
  if (!CountsJumps) return;
  collision.CollidableColliderCache.TryAddObstacleToSet(position, collision.BoxExtents, below_);
  if (!std::exchange(knowsTakeOff_, true)) takeOff_ = below_;
}

// An obstacle counts once, in the first frame in which it is below him; not the one that he jumped from.
void ObstaclesPassed::ReportJump() {
  if (below_.empty()) return;
  std::erase_if(below_, [&](auto& o) { return std::find(takeOff_.begin(), takeOff_.end(), o) != takeOff_.end(); });
  Count(GoalType::JumpObstacles, below_.size());
  below_.clear();
  takeOff_.clear();
  knowsTakeOff_ = false;
}

}  // namespace game
