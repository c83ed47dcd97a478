// The quads of the interface. A custom shader includes this file, has a pass "cull=off blend=premultiplied depth=off",
// calls placeVertex() as its vertex stage and ends its fragment stage with oColor = finish(colour).
// Colours here are as on the screen, not linear, and premultiplied from paint() on.
#include "Include/Common.glsl"

// centre and half size of the mask; its corner radius and the widths over which it fades
uniform vec4 _Mask;
uniform vec3 _MaskEdge;
// 1 for a canvas in the world, whose target holds linear light
uniform float _InWorld;
uniform float _Emission = 1.0;
uniform sampler2D _Atlas;
uniform sampler2D _Picture;

varying vec4 vColor;
varying vec2 vUv0;
varying vec4 vUv1;
varying vec2 vPlace;
flat varying vec4 vForm;
flat varying vec4 vEdge;
flat varying vec4 vTrim;
flat varying vec4 vBorderColor;

#ifdef VERTEX
layout(location = 6) in vec4 aForm;
layout(location = 7) in vec4 aEdge;
layout(location = 8) in vec4 aTrim;
layout(location = 9) in vec4 aBorderColor;

void placeVertex() {
    vColor = aColor;
    vUv0 = aUv0;
    vUv1 = aUv1;
    vPlace = aPosition.xy;
    vForm = aForm;
    vEdge = aEdge;
    vTrim = aTrim;
    vBorderColor = aBorderColor;
    gl_Position = _InWorld > 0.5 ? _ViewProjection * _World * vec4(aPosition, 1.0) : _World * vec4(aPosition.xy, 0.0, 1.0);
}
#else
const int PICTURE = 1, ATLAS = 2, PLATE = 3, ARC = 4, GLOW = 5;
// the lean of a bar's moving end
const float RAKE = 0.2126;
// In the world the film curve would turn white to grey, so a canvas glows a little.
const float WORLD_GLOW = 1.67;

vec4 premultiplied(vec4 c) { return vec4(c.rgb * c.a, c.a); }

// Distance to where two edges meet with a rounded corner, from the distances to each; negative inside.
float corner(vec2 edges, float radius) {
    edges += radius;
    return length(max(edges, 0.0)) + min(max(edges.x, edges.y), 0.0) - radius;
}

// vForm: half size, radius. vEdge: lean of both sides, cut, blur. vTrim: border, end of the fill, dash.
vec4 plate(vec2 p, float pixel) {
    vec2 size = vForm.yz, lean = vEdge.xy;
    vec2 sides = (vec2(-p.x, p.x) - size.x + abs(lean) * size.y + vec2(p.y, -p.y) * lean) * inversesqrt(1.0 + lean * lean);
    float d = corner(vec2(max(sides.x, sides.y), abs(p.y) - size.y), vForm.w);
    if (vEdge.z > 0.0)
        d = max(d, (p.x + p.y - size.x - size.y + vEdge.z) * 0.7071);
    if (vEdge.w > 0.0)
        return premultiplied(vColor) * sat(1.025 / (1.0 + exp(min(1.7 * d / vEdge.w, 20.0))) - 0.013);

    float border = vTrim.x > 0.0 ? sat(0.5 + (d + vTrim.x) / pixel) : 0.0;
    if (vTrim.z > 0.0) {
        float along = size.x - abs(p.x) < size.y - abs(p.y) ? p.y : p.x;
        border *= sat(0.5 + (abs(mod(along, 2.0 * vTrim.z) - vTrim.z) - 0.45 * vTrim.z) / pixel);
    }

    vec4 line = premultiplied(vBorderColor) * border;
    return (line + premultiplied(vColor) * (1.0 - line.a)) * sat(0.5 - max(d, p.x - p.y * RAKE - min(vTrim.y, 1e6)) / pixel);
}

// vForm: middle radius, half thickness, round ends. vEdge: start, sweep, angle of a piece, gap. vTrim: fade.
vec4 arc(vec2 p, float radialPixel, float pixel) {
    float radius = length(p), across = radius - vForm.y, sweep = abs(vEdge.y);
    // The angle is measured from the middle of the arc, so that the seam lies opposite.
    float fromMiddle = mod((atan(p.x, p.y) - vEdge.x) * sign(vEdge.y) - 0.5 * sweep + PI, 2.0 * PI) - PI;
    float beyond = sweep > 6.283 ? -1e3 : abs(fromMiddle) - 0.5 * sweep;
    if (vEdge.z > 0.0)
        beyond = max(beyond, abs(mod(fromMiddle + 0.5 * sweep, vEdge.z) - 0.5 * vEdge.z) - 0.5 * vEdge.z * (1.0 - vEdge.w));

    float cover = vForm.w > 0.5
        ? sat(0.5 + (vForm.z - length(vec2(across, max(beyond, 0.0) * vForm.y))) / radialPixel)
        : (sat(0.5 + (vForm.z - across) / radialPixel) - sat(0.5 - (vForm.z + across) / radialPixel)) * sat(0.5 - beyond * radius / pixel);
    return premultiplied(vColor) * cover * (1.0 - vTrim.x * sat(0.5 + 0.5 * across / vForm.z));
}

// The quad's own colour, before opacity and mask.
vec4 paint() {
    int kind = int(vForm.x + 0.5);
    vec2 dx = dFdx(vUv0), dy = dFdy(vUv0);
    float pixel = sqrt(0.5 * (dot(dx, dx) + dot(dy, dy))) + 1e-6;
    if (kind == PLATE)
        return plate(vUv0, pixel);
    // Light letters on dark look thinner than they are, so half-covered pixels get slightly more.
    if (kind == ATLAS)
        return premultiplied(vColor) * pow(textureLod(_Atlas, vUv0, 0.0).r, mix(1.0, 0.85, luminance(vColor.rgb)));
    if (kind == ARC) {
        vec2 outward = vUv0 / (length(vUv0) + 1e-6);
        return arc(vUv0, length(vec2(dot(dx, outward), dot(dy, outward))) + 1e-6, pixel);
    }
    if (kind == GLOW)
        return premultiplied(vColor) * ramp(1.0, -0.2, length(vUv0 / vForm.yz));
    if (kind != PICTURE)
        return premultiplied(vColor);

    // vForm.y: the picture is read as linear light
    vec4 texel = textureGrad(_Picture, vUv0, dx, dy);
    return premultiplied(vColor * (vForm.y > 0.5 ? vec4(pow(texel.rgb, vec3(1.0 / 2.2)), texel.a) : texel));
}

// Applies the groups' opacity and the mask.
vec4 finish(vec4 color) {
    vec2 outside = abs(vPlace - _Mask.xy) - _Mask.zw;
    vec2 fade = clamp(-outside / max(_MaskEdge.yz, 1e-3), 0.0, 1.0);
    color *= vTrim.w * fade.x * fade.y * sat(0.5 - corner(outside, _MaskEdge.x));
    if (_InWorld > 0.5)
        color.rgb = pow(color.rgb / max(color.a, 1e-4), vec3(2.2)) * color.a * WORLD_GLOW * _Emission;
    return color;
}
#endif
