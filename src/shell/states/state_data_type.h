#pragma once
// Names the type of the data that a game state is opened with, so that a script can write it down. In the state's
// source file:
//
//   STATE_DATA(AlertDialog, AlertDialogInfo);      open AlertDialog {"Content": "走吗？", "Time": 3}
//   STATE_DATA(NotMoneyTipUIState, ItemType);      open NotMoneyTipUIState "Gems"
//
// A record needs its description. Plain numbers, texts and booleans need no such line.
#include "engine/content/describe.h"
#include "shell/states/game_states.h"

namespace game {

class StateDataType {
 public:
  template <class T>
  static bool Add(GameStates state) {
    return Add(state, [](const engine::Json& json) {
      T data{};
      ReadInto(json, engine::TypeOf<T>(), &data);
      if constexpr (std::is_enum_v<T>)
        return engine::Value(data);
      else
        return engine::Value::Of(std::move(data));
    });
  }
  // Throws std::invalid_argument, with the reason, when it doesn't fit the state.
  static engine::Value Read(GameStates state, const engine::Json& json);

 private:
  using Reader = engine::Value (*)(const engine::Json&);
  static bool Add(GameStates state, Reader reader);
  static std::map<GameStates, Reader>& Readers();
  static void ReadInto(const engine::Json& json, const engine::Type& type, void* data);
};

}  // namespace game

#define STATE_DATA(State, Type)                                            \
  [[maybe_unused]] static const bool ENGINE_JOIN(stateData, __COUNTER__) = \
      ::game::StateDataType::Add<Type>(::game::GameStates::State)
