#pragma once
#include <string>

#include "engine/content/enum_names.h"
#include "engine/objects/value.h"

namespace game {

ENUM(HomeStateScenario, None, GoDirectlyToRunner, GoDirectlyToBuilder, FromCharacterScreen,
     PerformanceChangedInSettings, GoDirectlyToCharacterSelection, GoDirectlyToSpecialEvent, GoDirectlyToGameLevel,
     GoDirectlyToZIZMain)

// How the hub is entered. Every screen that returns there may pass one.
struct HomeStateData {
  HomeStateData() = default;
  HomeStateData(HomeStateScenario scenario, bool runAgain) : Scenario(scenario), RunAgain(runAgain) {}
  HomeStateData(HomeStateScenario scenario, engine::Value data) : Scenario(scenario), Data(std::move(data)) {}

  std::string ToText() const {
    return "[HomeStateData Scenario=" + std::string(engine::NameOf(Scenario)) + " Data=" + (Data ? Data.ToText() : "") +
           "]";
  }

  HomeStateScenario Scenario = HomeStateScenario::None;
  bool RunAgain = false;  // another endless run starts at once
  engine::Value Data;
};

}  // namespace game
