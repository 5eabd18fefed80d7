// An effect on the whole picture that starts from a point: _Level is how far, _CenterX and _CenterY the point from 0 to 1.
#pragma texture _MainTex
#pragma value float _Level = 0
#pragma value float _CenterX = 0.5
#pragma value float _CenterY = 0.5
#pragma queue 4000
#pragma cull none
#pragma depth none

varying vec2 place;
