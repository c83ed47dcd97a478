// The vertex stage of a pass that covers its target with one triangle at the far plane.
#include "Include/Common.glsl"

uniform sampler2D _Source;
uniform vec2 _SourceTexel;

varying vec2 vUv;

#ifdef VERTEX
void main() {
    vUv = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
    gl_Position = vec4(vUv * 2.0 - 1.0, 1.0, 1.0);
}
#endif

#ifdef FRAGMENT
// Software rendering compiles a shader twice if it is known to cover every pixel. This discard, which never happens, prevents that.
void compileOnce() { if (vUv.x < -1.0) discard; }
#endif
