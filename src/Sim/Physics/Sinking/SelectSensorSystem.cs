namespace Zeph.Physics.Sinking;

/// <summary>Opens a wreck to the sea part by part: first and for good where it was hit, then slowly and at random.</summary>
public sealed class SelectSensorSystem : EntitySystem
{
    /// <summary>A hull with more sensors floods each of them faster, so that it goes down in the same time.</summary>
    const float UsualSensorCount = 20;

    /// <summary>What the later parts keep of their lift.</summary>
    const float LaterMinIntegrity = 0.3f;

    /// <summary>Divided by the hull's length, the shares of the first part's speed between which later parts flood.</summary>
    const float MinLaterSpeed = 0.7f, MaxLaterSpeed = 1.7f;

    protected override void OnUpdate()
    {
        if (!World.TryGetSingleton(out ServerTime time))
            return;

        foreach (var sinking in World.Each<SinkConfigData, SinkShipData, BuoyancySensorElement>())
        {
            if (!World.Get<SinkShipData>(sinking).Timer.Completed)
                continue;

            // A wreck that was removed early has taken its sensors with it.
            var intact = World.Buffer<BuoyancySensorElement>(sinking);
            if (intact.IsEmpty || !World.Exists(intact[0].Entity))
                World.Destroy(sinking);
            else
                FloodNextGroup(sinking, intact, new XorShiftRandom((uint)(Math.Abs((long)time.RoomTimestamp) + sinking.Index)));
        }
    }

    void FloodNextGroup(Entity sinking, Buffer<BuoyancySensorElement> intact, XorShiftRandom random)
    {
        ref var data = ref World.Get<SinkShipData>(sinking);
        var config = World.Get<SinkConfigData>(sinking);
        int size = data.SensorGroupSize;
        var flooding = new SinkSensorData { Speed = config.SensorSinkSpeed * MathF.Max(data.StartSensorsCount / UsualSensorCount, 1) };
        int group;
        if (intact.Count == data.StartSensorsCount)
        {
            group = Maths.Clamp(Maths.CeilToInt(NearestTo(data.DestructionPosition, intact) / (float)size), 0, intact.Count / size - 1);
        }
        else
        {
            var copy = random;
            group = copy.NextInt(Maths.CeilToInt(intact.Count / (float)size));
            flooding.MinIntegrity = LaterMinIntegrity;
            flooding.Speed *= Maths.Clamp(random.NextFloat(), MinLaterSpeed / data.ShipSizeKoeff, MaxLaterSpeed / data.ShipSizeKoeff);
        }

        int first = group * size;
        for (int left = Math.Min(size, intact.Count - first); left > 0; left--)
        {
            World.Add(intact[first].Entity, flooding);
            intact.RemoveAt(first);
        }

        data.Timer.StartTimer(config.SinkDuration / (data.StartSensorsCount / size + 1) * random.NextFloat());
    }

    int NearestTo(Vector3 hit, Buffer<BuoyancySensorElement> sensors)
    {
        int nearest = 0;
        float shortest = float.MaxValue;
        for (int i = 0; i < sensors.Count; i++)
        {
            float distance = Vector3.DistanceSquared(World.PositionOf(sensors[i].Entity), hit);
            if (distance < shortest)
            {
                nearest = i;
                shortest = distance;
            }
        }

        return nearest;
    }
}
