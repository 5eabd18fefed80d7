// In place of all others it shows how often each pixel is drawn: every time adds a little light.
#include "world"
#pragma queue 3000
#pragma blend add
#pragma cull none
#pragma depth none

#pragma vertex
void main() {
  gl_Position = viewProjection * vec4(Bend(ToWorld(position)), 1);
}

#pragma fragment
void main() {
  result = vec4(0.12, 0.06, 0.02, 1);
}
