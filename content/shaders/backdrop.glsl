// A sky that stays the same wherever the camera looks: three colours from the top of the picture down. Its mesh is an
// upright rectangle round its origin, whose size only says from where it can be seen.
#pragma value color _Top = 0.208 0.706 0.925 1
#pragma value color _Middle = 0.643 0.890 0.961 1
#pragma value color _Bottom = 1 0.914 0.769 1
#pragma value color _Halo = 1 1 1 0  // light in the middle, behind what stands there; its alpha says how strong
#pragma queue 2450
#pragma cull none
#pragma depth test

varying vec2 place;

#pragma vertex
void main() {
  place = sign(position.xy);
  gl_Position = vec4(place, 1, 1);
}

#pragma fragment
void main() {
  vec3 sky = mix(_Middle.rgb, place.y > 0.0 ? _Top.rgb : _Bottom.rgb, abs(place.y));
  vec2 p = vec2(place.x * 0.8, place.y * 1.5 - 0.35);
  float light = max(1.0 - dot(p, p), 0.0);
  result = vec4(mix(sky, _Halo.rgb, light * light * _Halo.a), 1);
}
