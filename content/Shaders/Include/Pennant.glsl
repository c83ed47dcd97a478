// The number on a hull. All ships of a type share a mesh that has the strokes of every digit.

#ifdef VERTEX
// as in the enum Surface
#define NUMERAL 20.0

// 0 for the number with which the mesh was made
uniform float _Pennant;

// kind: the number of the surface, and the bits of Markings.Number: the digits that have the stroke, the usual number, the units' place
bool isPainted(vec2 kind) {
    if (abs(kind.x - NUMERAL) > 0.5) return true;
    int uses = int(kind.y + 0.5), number = int(_Pennant + 0.5);
    int digit = uses >= 2048 ? number % 10 : number / 10;
    return (uses >> (number == 0 ? 10 : digit) & 1) == 1;
}
#endif
