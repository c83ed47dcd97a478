// A ship's shape for the picture of outlines, in the colour of its side. Its opacity is the outline's strength.
#pragma pass Outline cull=off
#include "Include/Common.glsl"

uniform vec4 _Color;

varying vec3 vNormal;

#ifdef VERTEX
void main() {
    vNormal = worldNormal(aNormal);
    gl_Position = _ViewProjection * _World * vec4(aPosition, 1.0);
}
#else
void main() { oColor = vec4(_Color.rgb * (0.6 + 0.4 * normalize(vNormal).y), 1.0) * _Color.a; }
#endif
