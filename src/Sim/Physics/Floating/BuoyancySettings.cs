namespace Zeph.Physics.Floating;

/// <summary>The constants of the water, in the units of the bodies' masses and volumes.</summary>
public static class BuoyancySettings
{
    public const float WaterDensity = 100;

    /// <summary>The share by which water gets denser with each metre of depth: it is what holds a dived submarine at its depth.</summary>
    public const float WaterDensityPerDepth = 0.057f;

    public const float WaterDamping = 125;
    public const float DestroyedSensorDragMult = 2;

    /// <summary>A flooded part of the hull drags more than a sound one.</summary>
    public static float DragMultOf(in BuoyancySensor sensor) =>
        (sensor.DragMult - DestroyedSensorDragMult) * sensor.Integrity + DestroyedSensorDragMult;
}
