// The vertex stage of generated models. Patterns need no texture coordinates: they lie in the model's own space, in natural metres.
// A shader that defines SWAYS bends its models in the wind.
#include "Include/Lighting.glsl"
#include "Include/Wind.glsl"

varying vec3 vPosition, vNormal, vLocal, vLocalNormal, vColor;
// the number of the kind of surface, and the height on a railing or above a plant's root
varying vec2 vKind;

#ifdef VERTEX
void main() {
    vPosition = (_World * vec4(aPosition, 1.0)).xyz;
#ifdef SWAYS
    vPosition += sway(vPosition, aUv0.y);
#endif
    vNormal = mat3(_World) * aNormal;
    vLocal = aPosition;
    vLocalNormal = aNormal;
    vColor = aColor.rgb;
    vKind = aUv0;
#ifdef FLUTTERS
    vPosition += flutter(vPosition, aUv0) + thicken(vPosition, vNormal, aUv0);
#endif
    gl_Position = _ViewProjection * vec4(vPosition, 1.0);
#ifdef NUMBERED
    // Moved outside the picture, with all corners in one place.
    if (!isPainted(aUv0)) gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
#endif
}
#else
// The components of a vector in the model's space along the two axes that lie in the surface.
vec2 acrossSurface(vec3 v) {
    vec3 facing = abs(normalize(vLocalNormal));
    return facing.y > 0.7 ? v.xz : facing.x > facing.z ? v.zy : v.xy;
}

vec2 surfacePlace() { return NATURE * acrossSurface(vLocal); }

// A line at the given distance. It fades instead of flickering when it gets thinner than a pixel.
float line(float away, float width, float pixel) {
    return (1.0 - ramp(width * 0.5, width * 0.5 + pixel, away)) * min(1.0, width / pixel);
}

float seams(vec2 p, vec2 size, float width, float pixel) {
    vec2 away = size * 0.5 - abs(fract(p / size) - 0.5) * size;
    return line(min(away.x, away.y), width, pixel);
}
#endif
