// Flags and pennants in the waves of the wind, and their staffs.
#include "Include/Wind.glsl"

#ifdef VERTEX
// as in the enum Surface
#define CLOTH 15.0
#define METAL_ROD 4.0

// kind: the number of the surface, and the share of the way from the hoist, which keeps still, to the fly
vec3 flutter(vec3 p, vec2 kind) {
    if (abs(kind.x - CLOTH) > 0.5 || _WindWaveCount < 0.5) return vec3(0.0);
    vec2 way = _WindWaveDir[0].xz;
    float gust = 0.6 + 0.4 * sin(2.0 * PI * (dot(way, p.xz) + _WindWaveSpeed[0] * _Time) / _WindWaveLength[0]);
    float strength = kind.y * gust * min(_WindWaveAmplitude[0] * 2.0, 0.16), phase = kind.y * 7.0 - _Time * 8.0 + dot(p, vec3(0.7, 0.3, 0.5));
    return strength * (vec3(-way.y, 0.0, way.x) * sin(phase) + vec3(0.0, 0.3 * cos(phase * 0.7), 0.0));
}

// kind: the number of the surface, and the radius of a staff, which is drawn at least a pixel wide; 0 for other metal
vec3 thicken(vec3 p, vec3 normal, vec2 kind) {
    if (abs(kind.x - METAL_ROD) > 0.5 || kind.y <= 0.0) return vec3(0.0);
    const float MOST = 0.05;
    return normalize(normal) * (clamp(0.7 * _Lens.z * distance(p, _CameraPosition), kind.y, MOST) - kind.y);
}
#endif
