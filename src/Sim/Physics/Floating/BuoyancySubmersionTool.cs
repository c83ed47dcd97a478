namespace Zeph.Physics.Floating;

/// <summary>How deep a sensor lies and how hard the water lifts it.</summary>
public static class BuoyancySubmersionTool
{
    /// <summary>The share of the waves' slope along it that a hull feels: a warship cuts through seas that a dinghy would ride.</summary>
    const float SlopeShare = 0.45f;

    /// <summary>The volume at which a mass floats with this share of its sensors under water.</summary>
    public static float CalculateVolume(float mass, float draft) => mass / BuoyancySettings.WaterDensity / draft;

    /// <summary>From 0 to 1. It is the wet share of the sensor only for a height of 1, which all hulls use.</summary>
    public static float CalculateSubmersionRate(Vector3 sensorWorldPos, float sensorHeight, float samplerHeight) =>
        Maths.Clamp01(samplerHeight - (sensorWorldPos.Y - 0.5f * sensorHeight) / sensorHeight);

    public static float CalculateWaterDensity(float depth) =>
        (Maths.AtLeast(depth * BuoyancySettings.WaterDensityPerDepth, 0) + 1) * BuoyancySettings.WaterDensity;

    public static Vector3 CalculateSubmersionImpulse(
        Vector3 gravity, in OceanSampler samplerData, in BuoyancySensor sensorData, in BuoyantBody buoyantBody, int sensorCount,
        float fixedDeltaTime)
    {
        float density = CalculateWaterDensity(samplerData.Result.Position.Y - sensorData.WorldPosition.Y);
        float displaced = sensorData.Integrity * sensorData.SubmersionRate * buoyantBody.Volume / sensorCount;
        return -gravity * (samplerData.Result.Normal.Y * displaced * density * fixedDeltaTime);
    }

    /// <summary>One fixed step of lift on all sensors of a hull.</summary>
    /// <param name="glide">From 0 to 1: how far the hull rests on a plane at <paramref name="glideHeight"/> instead of the waves.</param>
    internal static void Lift(World world, Entity hull, float glide = 0, float glideHeight = 0)
    {
        var body = world.Body(hull);
        var sensors = world.Buffer<BuoyancySensorElement>(hull).Span;
        ref readonly var buoyant = ref world.Get<BuoyantBody>(hull);
        var pose = body.Transform.ToMatrix();
        var center = body.WorldCenterOfMass;
        var gravity = world.Bodies.Gravity;
        float meanLevel = MeanLevel(world, sensors);
        Vector3 lift = default, turn = default;
        foreach (var element in sensors)
        {
            ref var sensor = ref world.Get<BuoyancySensor>(element.Entity);
            ref readonly var sampler = ref world.Get<OceanSampler>(element.Entity);
            var place = sensor.WorldPosition = Vector3.Transform(sensor.LocalPosition, pose);
            float rate = CalculateSubmersionRate(place, sensor.Height, float.Lerp(meanLevel, sampler.Result.Position.Y, SlopeShare));
            if (glide > 0)
                rate += glide * Maths.AtLeast(CalculateSubmersionRate(place, sensor.Height, glideHeight) - rate, 0);
            sensor.SubmersionRate = rate;

            var impulse = CalculateSubmersionImpulse(gravity, sampler, sensor, buoyant, sensors.Length, world.DeltaTime);
            lift += impulse;
            turn += Vector3.Cross(place - center, impulse);
        }

        body.ApplyImpulse(lift);
        body.ApplyAngularImpulse(turn);
    }

    static float MeanLevel(World world, ReadOnlySpan<BuoyancySensorElement> sensors)
    {
        float mean = 0;
        foreach (var element in sensors)
            mean += world.Get<OceanSampler>(element.Entity).Result.Position.Y / sensors.Length;
        return mean;
    }
}
