// A ship's shape for the picture of outlines, in the colour of its side. Its opacity is the outline's strength.
#pragma pass Outline cull=off
#pragma keywords SOFT_EDGES
#include "Include/Common.glsl"

uniform vec4 _Color;
// 1 for a ship whose keel the water hides, and 1 if no smoke can hide the rest of her
uniform float _Afloat, _ClearAir;
// the corners of a box around her, in her own space
uniform vec3 _BoxMin, _BoxMax;
uniform sampler2D _CameraDepth;

varying vec3 vNormal;
// in the ship's space
varying vec3 vPlace, vEye;
varying vec4 vClip;

#ifdef VERTEX
void main() {
    vNormal = worldNormal(aNormal);
    vPlace = aPosition;
    vEye = (_CameraPosition - _World[3].xyz) * mat3(_World) / dot(_World[0].xyz, _World[0].xyz);
    vClip = _ViewProjection * _World * vec4(aPosition, 1.0);
    gl_Position = vClip;
}
#else
// Whether land or another ship stands in front of her there. The lowest graphics level cannot tell, and shows all of her.
bool isCovered() {
#ifdef SOFT_EDGES
    const float MARGIN = 1.0;
    float seen = eyeDepth(textureLod(_CameraDepth, vClip.xy / vClip.w * 0.5 + 0.5, 0.0).r), here = eyeDepth(gl_FragCoord.z);
    // What stands within the box or close to it is she herself, such as a flag that this plain shape lacks.
    vec3 cover = mix(vEye, vPlace, seen / here);
    return seen < here && cover != clamp(cover, _BoxMin - MARGIN, _BoxMax + MARGIN);
#else
    return true;
#endif
}

void main() {
    bool isFromAbove = _Afloat > 0.5 && _CameraPosition.y > 0.0;
    if (isFromAbove && vPlace.y < 0.0) discard;
    // What is in plain view stays clear but keeps its depth; otherwise her far side would be drawn there, since her near side covers it.
    bool isPlain = isFromAbove && _ClearAir > 0.5 && !isCovered();
    oColor = isPlain ? vec4(0.0) : vec4(_Color.rgb * (0.6 + 0.4 * normalize(vNormal).y), 1.0) * _Color.a;
}
#endif
