// Attractions, with _BUILDER_ON: how dirty they are (the colour's alpha; contrast lets the dirt keep to the feet), the gleam
// of an upgrade, and a sheen that runs over them with the offset of its tiling.
#pragma value color _DirtColor = 0.56 0.51 0.66 0
#pragma value float _DirtContrast = 0
#pragma value color _ShineColor = 0 0 0 0
#pragma value color _ReflectionColor = 0 0 0 0
#pragma value vector _ReflectionTex_ST = 1 1 0 0

#if defined(VERTEX) && defined(_BUILDER_ON)
vec3 Built(vec3 surface, vec3 world) {
  float dirt = _DirtColor.a * mix(1.0, clamp(1.2 - world.y * 0.5, 0.0, 1.0), clamp(_DirtContrast, 0.0, 1.0));
  vec3 grey = _DirtColor.rgb * (0.6 + 0.8 * dot(surface, vec3(0.3, 0.5, 0.2)));
  float sheen = fract((world.x + world.y) * 0.15 * _ReflectionTex_ST.x + _ReflectionTex_ST.z + _ReflectionTex_ST.w);
  sheen = smoothstep(0.0, 0.1, sheen) * (1.0 - smoothstep(0.1, 0.25, sheen));
  return mix(surface, grey, dirt) + _ShineColor.rgb * _ShineColor.a + _ReflectionColor.rgb * _ReflectionColor.a * sheen;
}
#endif
