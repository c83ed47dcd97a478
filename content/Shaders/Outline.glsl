// A ship's shape over whatever hides it: a dim body, and a bright line around it.
#pragma pass Forward cull=off blend=alpha depth=write
#pragma queue Overlay
#include "Include/Common.glsl"

uniform vec4 _Color;
// zero for the body; for the four copies that make the line, the way in which each is shifted on the screen
uniform vec2 _Shift;
uniform float _Emission = 1.0;

varying vec3 vNormal;

#ifdef VERTEX
void main() {
    const float LINE_WIDTH = 1.2 / 1080.0, BEHIND_THE_BODY = 30.0;
    vNormal = worldNormal(aNormal);
    gl_Position = _ViewProjection * _World * vec4(aPosition, 1.0);

    // All depths are squeezed into a sliver at the near plane, where they keep their order and nothing else reaches.
    float depth = _Shift == vec2(0.0) ? gl_Position.w : distance(_World[3].xyz, _CameraPosition) + BEHIND_THE_BODY;
    gl_Position.z = gl_Position.w * (-0.999 + 2e-5 * depth);
    gl_Position.xy += _Shift * gl_Position.w * 2.0 * max(LINE_WIDTH * _ScreenSize.y, 1.0) * _ScreenSize.zw;
}
#else
void main() {
    float light = 0.26 + 0.2 * normalize(vNormal).y;
    oColor = _Shift == vec2(0.0) ? vec4(_Color.rgb * light * _Emission, 0.74 * _Color.a) : vec4(_Color.rgb * 1.8 * _Emission, _Color.a);
}
#endif
