// Bends rooted things in the wind. Each wave of wind runs over the land along its direction and bends everything it passes.
#include "Include/Common.glsl"

// The default is a light breeze, until a weather sets its own values.
uniform float _WindWaveCount = 1.0;
// metres by which a plant of one metre's height leans, metres from gust to gust, metres a second against the direction
uniform float _WindWaveAmplitude[4] = float[4](0.05, 0.0, 0.0, 0.0);
uniform float _WindWaveLength[4] = float[4](11.0, 1.0, 1.0, 1.0);
uniform float _WindWaveSpeed[4] = float[4](-3.5, 0.0, 0.0, 0.0);
uniform float _WindWaveSteepness[4] = float[4](0.4, 0.0, 0.0, 0.0);
uniform vec4 _WindWaveDir[4] = vec4[4](vec4(0.8, 0.0, 0.6, 0.0), vec4(0.0), vec4(0.0), vec4(0.0));

// height: metres above the root
vec3 sway(vec3 p, float height) {
    vec2 lean = vec2(0.0);
    for (int i = 0; i < min(int(_WindWaveCount), 4); i++) {
        vec2 way = _WindWaveDir[i].xz;
        float gust = sin(2.0 * PI * (dot(way, p.xz) + _WindWaveSpeed[i] * _Time) / _WindWaveLength[i]);
        lean += way * _WindWaveAmplitude[i] * (gust + _WindWaveSteepness[i]);
    }
    // A tall tree has a thick trunk and leans no further than a small one; otherwise a storm would lay firs flat.
    return vec3(lean.x, 0.0, lean.y) * min(height * height, height);
}
