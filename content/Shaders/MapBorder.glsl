// The map's border: raked bars of light that rise from the water and fade with the distance from the player.
// They are hidden from outside, where they would block the view of a camera behind a ship at the border.
#pragma pass Forward cull=back blend=alpha depth=test
#pragma queue Transparent
#include "Include/Common.glsl"

uniform vec3 _PlayerWorldPos;
uniform float _Reach;
uniform float _Height;
uniform vec3 _Color = vec3(1.25, 0.52, 0.067);
// keeps it from being too bright at night
uniform float _Emission = 1.0;

varying vec3 vWorld;

#ifdef VERTEX
void main() {
    vWorld = (_World * vec4(aPosition, 1.0)).xyz;
    gl_Position = _ViewProjection * vec4(vWorld, 1.0);
}
#else
void main() {
    float near = 1.0 - smoothstep(0.25 * _Reach, _Reach, distance(vWorld.xz, _PlayerWorldPos.xz));
    float rise = 1.0 - clamp(abs(vWorld.y) / _Height, 0.0, 1.0);

    float along = (vWorld.x + vWorld.z + 0.6 * vWorld.y) / 3.0 - 0.12 * _Time;
    float edge = max(fwidth(along), 0.01);
    float bar = smoothstep(0.25 - edge, 0.25 + edge, abs(fract(along) - 0.5));
    float foot = 1.0 - smoothstep(0.3, 0.7, abs(vWorld.y));
    oColor = vec4(_Color * _Emission, near * max(rise * rise * (0.14 + 0.5 * bar), 0.8 * foot));
}
#endif
