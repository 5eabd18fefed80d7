#include "shell/states/states_data.h"

#include "engine/content/fields_json.h"
#include "engine/content/template_reader.h"
#include "shell/states/game_states.h"

namespace game {

using namespace engine;

CLASS(StatesData);

void StatesData::OnLoad() {
  for (const std::string& path : Resources::List("states")) {
    const Json* document = ContentDocument(path);
    if (!document) continue;
    const std::string file = path + ".json";
    StateData state;
    state.Name = path.substr(path.rfind('/') + 1);
    const std::optional<GameStates> id = EnumValue<GameStates>(state.Name);
    if (!id) {
      ReportContent(file, 0, "", "there is no game state of this name");
      continue;
    }
    state.GameState = *id;
    ReadOptions options;
    options.strictNames = true;
    options.fault = [&](int line, const std::string& place, const std::string& reason) {
      ReportContent(file, line, place, reason);
    };
    ReadRecord(*document, state, options);
    for (const std::string* tree : {&state.SceneController, &state.UIController}) {
      if (!tree->empty() && !Resources::Exists(*tree))
        ReportContent(file, document->Line(), "", "there is no " + *tree);
    }
    States.push_back(std::move(state));
  }
}

const StateData* StatesData::Find(GameStates state) const {
  for (const StateData& data : States)
    if (data.GameState == state) return &data;
  return nullptr;
}

}  // namespace game
