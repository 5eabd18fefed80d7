// A sky that stays the same wherever the camera looks: three colours from the top of the picture down, and a sea of clouds
// that lies where its node is. Its mesh is an upright square, whose size only says from where it can be seen.
#pragma value color _Top = 0.208 0.706 0.925 1
#pragma value color _Middle = 0.643 0.890 0.961 1
#pragma value color _Bottom = 1 0.914 0.769 1
#pragma value color _Halo = 1 1 1 0  // light in the middle, behind what stands there; its alpha says how strong
#pragma value color _Clouds = 1 1 1 1
#pragma queue 2450
#pragma cull none
#pragma depth test

varying vec3 sky;
varying vec2 fromNode;  // in its own units

#pragma vertex
const float kHalfSize = 60.0;  // of the mesh

vec2 InPicture(vec3 local) {
  vec4 p = viewProjection * vec4(ToWorld(local), 1);
  return p.xy / p.w;
}

void main() {
  vec2 place = position.xy / kHalfSize;
  vec2 node = InPicture(vec3(0));
  fromNode = (place - node) / vec2(InPicture(vec3(1, 0, 0)).x - node.x, InPicture(vec3(0, 1, 0)).y - node.y);
  vec2 p = vec2(place.x * 0.8, place.y * 1.5 - 0.35);
  float light = max(1.0 - dot(p, p), 0.0);
  sky = mix(_Middle.rgb, place.y > 0.0 ? _Top.rgb : _Bottom.rgb, abs(place.y));
  sky = mix(sky, _Halo.rgb, light * light * _Halo.a);
  gl_Position = vec4(place, 1, 1);
}

#pragma fragment
// How high the clouds reach: one beside the other, lower in the middle.
float Clouds(float x) {
  float aside = fract(x / 3.8 + 0.5) * 2.0 - 1.0;
  return 2.2 * sqrt(1.0 - 0.5 * aside * aside) - 1.0 - 0.5 * cos(x * 0.3);
}

void main() {
  result = vec4(sky, 1);
  if (fromNode.y > 1.8) return;
  const float kSoftEdge = 0.03;
  vec3 clouds = mix(_Bottom.rgb, _Clouds.rgb, clamp(fromNode.y * 0.16 + 0.8, 0.0, 1.0));
  result.rgb = mix(sky, clouds, clamp((Clouds(fromNode.x) - fromNode.y) / kSoftEdge, 0.0, 1.0));
}
