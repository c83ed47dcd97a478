namespace Zeph.Physics;

public static class DiveExtensions
{
    /// <summary>Whether a submarine is below the surface; false for all that cannot dive.</summary>
    public static bool IsUnderWater(this World world, Entity pawn) =>
        world.TryGet(pawn, out ShipDiveData diving) && diving.IsUnderWater;

    /// <summary>
    /// Gives a submarine that was under way before her order and her air. A new one would refuse to dive until she has checked the air.
    /// </summary>
    public static void ResumeDive(this World world, Entity submarine, bool dive, float air)
    {
        ref var tank = ref world.Get<OxygenData>(submarine);
        tank.CurrentOxygen = Maths.Clamp(air, 0, tank.OxygenMax);
        world.Get<ShipDiveData>(submarine).Dive = dive;
        if (dive)
            world.Disable<LockDiveTag>(submarine);
    }
}
