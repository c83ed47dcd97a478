// Trails and lines, premultiplied.
#pragma pass Forward cull=off blend=premultiplied depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"
#include "Include/SoftEdges.glsl"

varying vec3 vPosition;
varying vec4 vColor;
// -1 to 1 across, metres along, look (0 plain, 1 glow, 2 smoke), width
varying vec4 vRibbon;

#ifdef VERTEX
void main() {
    vPosition = aPosition;
    vColor = aColor;
    vRibbon = aUv1;
    gl_Position = _ViewProjection * vec4(aPosition, 1.0);
}
#else
void main() {
    float across = abs(vRibbon.x), crisp = sat((1.0 - across) / max(fwidth(vRibbon.x), 1e-4));
    // The pattern is fixed in the world, so that it does not slide along a growing trail.
    float wisps = texture(_SurfaceNoise, (vPosition.xz + vPosition.y * vec2(0.6, 0.8)) * 0.16 + vRibbon.x * 0.03).r;

    if (vRibbon.z < 0.5)
        oColor = vec4(vColor.rgb * _Emission, 1.0) * vColor.a * crisp;
    else if (vRibbon.z < 1.5)
        oColor = vec4(vColor.rgb * _Emission * vColor.a * max(exp(-across * across * 4.5) - 0.011, 0.0), 0.0);
    else {
        float opacity = vColor.a * ramp(1.0, 0.1, across + (0.6 - wisps) * across) * (0.35 + 1.1 * wisps);
        vec3 light = sunAt(vPosition) * (0.35 + 0.3 * wisps) + skyLight(vec3(0.0, 1.0, 0.0), 6.0) * 0.8;
        oColor = vec4(fogged(vColor.rgb * light, vPosition), 1.0) * sat(opacity) * softEdge(vPosition.y, vRibbon.w * 0.3 + 0.01);
    }
}
#endif
