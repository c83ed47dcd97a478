using Vantor.Entities;
using Zeph.Weapons;

namespace Zeph.Tests;

/// <summary>Finds the parts of a pawn, each of which is an entity of its own.</summary>
static class PawnParts
{
    /// <summary>All entities that a ship or unit consists of, itself first.</summary>
    public static List<Entity> PartsOf(this World world, Entity pawn) => [.. world.Buffer<LinkedElement>(pawn).Select(part => part.Entity)];

    /// <summary>Weapons, launchers and abilities.</summary>
    public static List<Entity> ItemsOf(this World world, Entity pawn) => world.PartsOf(pawn).FindAll(world.Has<AmmunitionData>);
}
