using Quill.Protocol;
using Vantor.Entities;

namespace Zeph.Items;

/// <summary>The kind and the class of a pawn, set when it spawns.</summary>
public record struct PawnTypeData(PawnType PawnType, PawnSubtype PawnSubtype) : IComponent;
