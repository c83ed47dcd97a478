// A ship's shape for the picture of outlines, in the colour of its side. Its opacity is the outline's strength.
#pragma pass Outline cull=off
#pragma keywords SOFT_EDGES
#include "Include/Common.glsl"

uniform vec4 _Color;
// 1 for a ship whose keel the water hides, and 1 if no smoke can hide the rest of her
uniform float _Afloat, _ClearAir;
uniform sampler2D _CameraDepth;

varying vec3 vNormal;
// metres above her waterline
varying float vHeight;
varying vec4 vClip;

#ifdef VERTEX
void main() {
    vNormal = worldNormal(aNormal);
    vHeight = aPosition.y;
    vClip = _ViewProjection * _World * vec4(aPosition, 1.0);
    gl_Position = vClip;
}
#else
// Whether land or another ship stands in front of her there. The lowest graphics level cannot tell, and shows all of her.
bool isCovered() {
#ifdef SOFT_EDGES
    const float MARGIN = 1.0;
    float seen = eyeDepth(textureLod(_CameraDepth, vClip.xy / vClip.w * 0.5 + 0.5, 0.0).r);
    return seen < eyeDepth(gl_FragCoord.z) - MARGIN;
#else
    return true;
#endif
}

void main() {
    if (_Afloat > 0.5 && _CameraPosition.y > 0.0 && (vHeight < 0.0 || _ClearAir > 0.5 && !isCovered())) discard;
    oColor = vec4(_Color.rgb * (0.6 + 0.4 * normalize(vNormal).y), 1.0) * _Color.a;
}
#endif
