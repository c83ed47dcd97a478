// Thins the smoke that hangs between the player and what they aim at.
#include "Include/Common.glsl"

// metres from the camera within which it is thinned; 0 for a camera that does not aim
uniform float _ClearSight;

// The share of its opacity that smoke keeps at a point.
float clearSight(vec3 p) {
    if (_ClearSight <= 0.0) return 1.0;
    vec3 away = p - _CameraPosition;
    float dist = length(away);
    float near = ramp(_ClearSight * 1.3, _ClearSight * 0.8, dist), central = ramp(0.8, 0.96, dot(away / dist, _CameraForward));
    return 1.0 - near * mix(0.45, 0.88, central);
}
