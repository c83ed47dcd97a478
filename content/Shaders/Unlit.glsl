// Colour times vertex colour times texture, transparent, without light or fog: for marks in the world.
#pragma pass Forward cull=off blend=alpha depth=test
#pragma queue Transparent
#include "Include/Common.glsl"

uniform vec4 _Color = vec4(1.0);
uniform float _Emission = 1.0;
uniform sampler2D _Texture;

varying vec4 vColor;
varying vec2 vUv;

#ifdef VERTEX
void main() {
    vColor = aColor * _Color;
    vUv = aUv0;
    gl_Position = _ViewProjection * _World * vec4(aPosition, 1.0);
}
#else
void main() {
    oColor = vColor * texture(_Texture, vUv);
    oColor.rgb *= _Emission;
}
#endif
