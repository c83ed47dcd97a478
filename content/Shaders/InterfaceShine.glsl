// A band of light that crosses a graphic now and then. A mesh effect gives each vertex its share of the rectangle in UV1.
#pragma pass Forward cull=off blend=premultiplied depth=off
#include "Include/Interface.glsl"

uniform float _Period = 3.0;

#ifdef VERTEX
void main() { placeVertex(); }
#else
void main() {
    vec4 color = paint();
    float band = ramp(0.12, 0.0, abs(vUv1.x - 0.05 * vUv1.y - (fract(_Time / _Period) * 3.0 - 1.2)));
    oColor = finish(vec4(mix(color.rgb, vec3(color.a), 0.6 * band), color.a));
}
#endif
