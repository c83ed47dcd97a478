// A ship's shape for the picture of outlines, in the colour of its side. Its opacity is the outline's strength.
#pragma pass Outline cull=off
#include "Include/Common.glsl"

uniform vec4 _Color;
// 1 for a ship whose keel the water hides
uniform float _Afloat;

varying vec3 vNormal;
// metres above her waterline
varying float vHeight;

#ifdef VERTEX
void main() {
    vNormal = worldNormal(aNormal);
    vHeight = aPosition.y;
    gl_Position = _ViewProjection * _World * vec4(aPosition, 1.0);
}
#else
void main() {
    if (_Afloat > 0.5 && vHeight < 0.0 && _CameraPosition.y > 0.0) discard;
    oColor = vec4(_Color.rgb * (0.6 + 0.4 * normalize(vNormal).y), 1.0) * _Color.a;
}
#endif
