#include "shell/kit/submit_input_field.h"

#include "engine/scene_object.h"

namespace game {

CLASS(SubmitInputField);

}  // namespace game
