#include "shell/text/submit_input_field.h"

#include "engine/objects/scene_object.h"

namespace game {

CLASS(SubmitInputField);

}  // namespace game
