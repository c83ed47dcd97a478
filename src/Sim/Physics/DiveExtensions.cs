namespace Zeph.Physics;

public static class DiveExtensions
{
    /// <summary>Whether a submarine is below the surface; false for all that cannot dive.</summary>
    public static bool IsUnderWater(this World world, Entity pawn) =>
        world.TryGet(pawn, out ShipDiveData diving) && diving.IsUnderWater;
}
