// A plain lit surface: colour times vertex colour times texture.
#pragma pass Forward
#pragma pass Shadow cull=off
#pragma pass Mirror
#include "Include/Lighting.glsl"

uniform vec4 _Color = vec4(0.5, 0.5, 0.5, 1.0);
uniform vec3 _Glow;
uniform float _Roughness = 0.6;
uniform sampler2D _Texture;

varying vec3 vPosition, vNormal;
varying vec4 vColor;
varying vec2 vUv;

#ifdef VERTEX
void main() {
    vPosition = (_World * vec4(aPosition, 1.0)).xyz;
    vNormal = worldNormal(aNormal);
    vColor = aColor * _Color;
    vUv = aUv0;
    gl_Position = _ViewProjection * vec4(vPosition, 1.0);
}
#else
void main() {
    vec4 albedo = vColor * texture(_Texture, vUv);
    oColor = finish(lit(albedo.rgb, vPosition, normalize(vNormal), _Roughness, 0.04, 1.0) + _Glow * _Emission, vPosition, albedo.a);
}
#endif
