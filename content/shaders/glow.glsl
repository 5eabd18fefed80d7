// The soft round light about a lantern or a star, on a Plane of its colour.
#pragma value float _AlphaMult = 0.55
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth test

varying vec3 tint;
varying vec2 place;

#pragma vertex
void main() {
  tint = color.rgb;
  place = uv * 2.0 - 1.0;
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
void main() {
  float inside = max(1.0 - dot(place, place), 0.0);
  result = vec4(tint, inside * inside * _AlphaMult);
}
