// The inside of a tube around the camera: streaks of three colours that rush past and thin out towards its far end.
#pragma value color _Tex0Color0 = 1 1 1 1  // the brightest
#pragma value color _Tex0Color1 = 0.5 0.5 0.5 1
#pragma value color _Tex0Color2 = 0 0 0 1  // the darkest
#pragma value float _Travel = 0            // how far the streaks have come, in radians
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth test

varying vec2 place;  // round the tube, and along it

#pragma vertex
void main() {
  place = uv;
  gl_Position = viewProjection * vec4(ToWorld(position), 1);
}

#pragma fragment
void main() {
  float angle = place.x * 6.2831853;
  float streak = 0.5 + 0.5 * sin(angle * 23.0 + 2.0 * sin(angle * 7.0)) * sin(place.y * 9.0 + _Travel + 5.0 * sin(angle * 11.0));
  float t = streak * 2.0;
  vec3 shade = t < 1.0 ? mix(_Tex0Color2.rgb, _Tex0Color1.rgb, 0.5 + t * 0.5) : mix(_Tex0Color1.rgb, _Tex0Color0.rgb, t - 1.0);
  result = vec4(shade, (0.3 + 0.4 * streak) * (1.0 - smoothstep(0.1, 0.5, place.y)));
}
