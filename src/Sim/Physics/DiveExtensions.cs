namespace Zeph.Physics;

public static class DiveExtensions
{
    /// <summary>Whether a submarine is below the surface; false for all that cannot dive.</summary>
    public static bool IsUnderWater(this World world, Entity pawn) =>
        world.TryGet(pawn, out ShipDiveData diving) && diving.IsUnderWater;

    /// <summary>Passes an order on to a submarine that was under way before. A new one would refuse it until she has checked her air.</summary>
    public static void ResumeDive(this World world, Entity submarine, bool dive)
    {
        world.Get<ShipDiveData>(submarine).Dive = dive;
        if (dive)
            world.Disable<LockDiveTag>(submarine);
    }
}
