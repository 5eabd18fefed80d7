// A sky that stays the same wherever the camera looks: three colours from the top of the picture down. Its mesh is an
// upright rectangle round its origin, whose size only says from where it can be seen.
#pragma value color _Top = 0.208 0.706 0.925 1
#pragma value color _Middle = 0.643 0.890 0.961 1
#pragma value color _Bottom = 1 0.914 0.769 1
#pragma queue 2450
#pragma cull none
#pragma depth test

varying float height;

#pragma vertex
void main() {
  height = sign(position.y);
  gl_Position = vec4(sign(position.xy), 1, 1);
}

#pragma fragment
void main() { result = vec4(mix(_Middle.rgb, height > 0.0 ? _Top.rgb : _Bottom.rgb, abs(height)), 1); }
