// The tutorials that no player meets in this edition.
#include <gtest/gtest.h>

#include "engine/content/template_reader.h"
#include "engine/interface/layout.h"
#include "engine/interface/ui_rect.h"
#include "engine/text/json.h"
#include "home/hub/home_state.h"
#include "home/hub/intro_story_controller.h"
#include "progression/tutorial/runner_tutorials_controller.h"
#include "progression/tutorial/screen_tutorials.h"
#include "progression/tutorial/step_controllers.h"
#include "runner/character/character_instance.h"
#include "runner/core/game_time.h"
#include "runner/core/runner_input_controller.h"
#include "runner/hero_run.h"
#include "sequencing/plover_sequence.h"
#include "shell/actions/game_action_button.h"

namespace game {
namespace {

// A tree on the running game's canvas.
struct Page {
  explicit Page(const char* json)
      : tree(engine::ReadTemplate(engine::Json::Parse(json), "test", assets)),
        node(engine::Instantiate(*tree, &Main::MainUI())) {}
  ~Page() { engine::Destroy(&node); }

  engine::OwnedAssets assets;
  std::unique_ptr<engine::SceneObject> tree;
  engine::SceneObject& node;
};

TEST(StepTutorial, StopsTheRunOnlyForAMoveThatIsStillToDo) {
  HeroRun game;
  RunnerTutorialsController& tutorials = *game.run->runnerTutorialsController;
  EXPECT_EQ(tutorials.TryGetRunnerTutorialType(), RunnerTutorialType::None);
  tutorials.Add(RunnerTutorialType::Runner, *game.run);
  ASSERT_EQ(tutorials.TryGetRunnerTutorialType(), RunnerTutorialType::Runner);
  BaseTutorialController& steps = *tutorials.ActiveTutorialController;
  game.Data().IsRunnerTutorialActive = true;
  steps.TryStartTutorial();
  tutorials.TryToStartTutorial();
  const auto pass = [&](int triggers) {
    for (int i = 0; i < triggers; ++i) tutorials.TryToPauseTutorialStepOnCollision();
  };

  pass(2);
  game.Move(MoveActions::Left, 2);
  EXPECT_TRUE(GameTime::Paused());
  EXPECT_EQ(game.hero->CurrentLane, 1);
  game.Move(MoveActions::Up, 2);
  EXPECT_FALSE(GameTime::Paused());
  game.FramesOnAClearRoad(70);

  pass(1);
  game.Move(MoveActions::Down, 4);  // early
  pass(1);
  EXPECT_FALSE(GameTime::Paused());

  pass(13);
  EXPECT_EQ(tutorials.ActiveTutorialController, nullptr);
  EXPECT_FALSE(game.Data().IsRunnerTutorialActive);
  EXPECT_TRUE(game.run->runnerInputController->IsInputEnabled());
}

TEST(StepTutorial, TheGadgetsComesOnceAfterFourRuns) {
  HeroRun game;
  RunnerTutorialsController& tutorials = *game.run->runnerTutorialsController;
  tutorials.Add(RunnerTutorialType::Gadget, *game.run);
  game.Data().NumberOfAllRuns = 4;
  EXPECT_EQ(tutorials.TryGetRunnerTutorialType(), RunnerTutorialType::None);
  game.Data().NumberOfAllRuns = 5;
  EXPECT_EQ(tutorials.TryGetRunnerTutorialType(), RunnerTutorialType::Gadget);
  EXPECT_FALSE(tutorials.NextTutorialLevelBlock());
  tutorials.TryToPauseTutorialStepOnCollision();
  EXPECT_FALSE(tutorials.IsGadgetTutorialInProgress());
  EXPECT_EQ(tutorials.TryGetRunnerTutorialType(), RunnerTutorialType::None);
}

TEST(ScreenTutorial, LiftsTheSkinButtonAfterTheRightCharacterAndPutsItBack) {
  TestGame game;
  game.EnterHub();
  const Page page(R"({ "UiRect": {}, "CharacterTutorialController": {}, "children": [
      { "name": "DummySkinButton", "UiRect": {}, "LayoutElement": { "IgnoreLayout": true } },
      { "name": "SkinButton", "UiRect": {} } ] })");
  auto& tutorial = *page.node.Get<CharacterTutorialController>();
  tutorial.StartTutorial();
  tutorial.OnCharacterButtonClicked(CharacterType::Bodo);
  game.Frames(90);
  EXPECT_EQ(tutorial.SkinButton->Node().Parent(), &page.node);
  tutorial.OnCharacterButtonClicked(CharacterType::Rufo);
  game.Frames(60);
  EXPECT_NE(tutorial.SkinButton->Node().Parent(), &page.node);
  EXPECT_THROW(game.player.Tap("Home/GoButton"), std::runtime_error);
  tutorial.OnSkinButtonClicked(0);
  game.Frames(20);
  EXPECT_EQ(tutorial.SkinButton->Node().Parent(), &page.node);
  EXPECT_FALSE(tutorial.TutorialInProgress);
  EXPECT_NO_THROW(game.player.Tap("Home/GoButton"));
}

TEST(IntroStory, PlaysUntilItWasSeenAndSwapsTheHero) {
  TestGame game;
  game.EnterHub();
  const Page page(R"({ "UiRect": {}, "HomeTutorialController": { "TutorialSequence": "#" },
      "IntroStoryController": { "TransformationSequence": "#", "TransformedSkin": "Rufo_Hero" },
      "PloverSequence": { "Bookmarks": [ { "Name": "Intro" }, { "At": 30, "Type": "Stop" } ] },
      "children": [ { "name": "IntroStoryCrystal" } ] })");
  auto& story = *page.node.Get<IntroStoryController>();
  HomeState& hub = game.States().StateOf<HomeState>();
  story.Init(hub, *page.node.Get<HomeTutorialController>(), {&hub, &HomeState::SubscribeToAnimationEvents});
  EXPECT_TRUE(story.TryPlayIntroStoryAnimation());
  EXPECT_TRUE(page.node.Get<sequencing::PloverSequence>()->Playing());
  IntroStoryController::IntroWasSeen();
  EXPECT_FALSE(story.TryPlayIntroStoryAnimation());

  CharacterManager& characters = *Main::Instance().characterManager;
  const engine::Ref<CharacterInstance> normal = characters.SelectedCharacter;
  story.PlayIntroTransformationAnimation(*normal);
  story.TransformCharacter();
  EXPECT_FALSE(normal);
  EXPECT_EQ(characters.SelectedCharacter, characters.GetCharacterInstance("Rufo_Hero"));
  EXPECT_EQ(page.node.Find("IntroStoryCrystal"), nullptr);
  EXPECT_EQ(game.Errors(), "");
}

}  // namespace
}  // namespace game
