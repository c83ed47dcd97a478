// Everything in the interface without a custom shader.
#pragma pass Forward cull=off blend=premultiplied depth=off
#pragma queue Transparent
#include "Include/Interface.glsl"

#ifdef VERTEX
void main() { placeVertex(); }
#else
void main() { oColor = finish(paint()); }
#endif
