/*
 * Pushes a spring from a loaded gallery scene and reads back the vector it writes to its
 * renderer's shared material: a direction in x, y and z and a signed strength in w.
 */
#include "runner/effects/vertex_spring.h"

#include <gtest/gtest.h>

#include "engine/drawing/material.h"
#include "engine/drawing/renderer.h"
#include "engine/objects/scene_object.h"
#include "shell/test_game.h"

namespace game {
namespace {

TEST(VertexSpring, TellsItsMaterialHowItMoves) {
  TestGame game;
  auto& scene = engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("scenes/gallery/modifiers"));
  VertexSpring& spring = *scene.GetBelow<VertexSpring>();
  spring.Node().Parent()->Components()[0]->SetEnabled(false);  // the clip that shoves it
  auto value = [&] { return spring.Renderers[0]->SharedMaterial()->Vector("_DirectionAndSpeed"); };
  game.Frames(2);
  spring.AddSpringForce({1, 0, 0});
  game.Frames(2);
  EXPECT_FLOAT_EQ(value().x, -1) << "back towards its object";
  EXPECT_GT(value().w, 0.1f);
  game.Frames(300);
  EXPECT_LT(value().w, 0.001f);
  spring.SetSquashForce({0, 2, 0});
  // A squash points along its force, here 2 on y brought to length 1, and is told from a push by
  // its negative w.
  game.Frames(2);
  EXPECT_FLOAT_EQ(value().y, 1);
  EXPECT_LT(value().w, -0.1f);
  spring.SetEnabled(false);
  EXPECT_EQ(value(), engine::Vec4(0));
}

}  // namespace
}  // namespace game
