// Widgets, text and everything else that lies flat on the picture.
#pragma texture _MainTex
#pragma value color _Color = 1 1 1 1
#pragma value color _OverlayColor = 0 0 0 0  // takes the place of the colour as far as it is opaque
#pragma keyword _MASK_ON
#pragma keyword _GREY_ON
#pragma queue 3000
#pragma blend alpha
#pragma cull none
#pragma depth none

varying vec4 tint;
varying vec2 place;

#pragma vertex
void main() {
  tint = color * _Color;
  tint.rgb = mix(tint.rgb, _OverlayColor.rgb, _OverlayColor.a);
  place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
  gl_Position = viewProjection * vec4(position, 1);
}

#pragma fragment
void main() {
  result = tint;
#ifdef HAS_MainTex
  result *= texture(_MainTex, place);
#endif
#ifdef _GREY_ON
  // From Ink to nearly white, so that a gold button takes the colour of those that can't be used.
  result.rgb = mix(vec3(0.02, 0.0, 0.2), vec3(1.0, 0.98, 1.0), dot(result.rgb, vec3(0.3, 0.59, 0.11)));
#endif
#ifdef _MASK_ON
  if (result.a < 0.1) discard;  // clear pixels are not part of the mask
#endif
}
