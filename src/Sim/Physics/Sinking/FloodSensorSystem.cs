namespace Zeph.Physics.Sinking;

/// <summary>Flooding sensors lose their lift, and steady the wreck once they are under water.</summary>
public sealed class FloodSensorSystem : EntitySystem
{
    /// <summary>The force against each metre a second of a sunken sensor.</summary>
    const float Damping = 0.1f;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<SinkSensorData, BuoyancySensor>())
        {
            ref var sensor = ref World.Get<BuoyancySensor>(entity);
            if (sensor.Integrity <= 0)
                continue;

            var flooding = World.Get<SinkSensorData>(entity);
            sensor.Integrity = Maths.Clamp(sensor.Integrity * (1 - DeltaTime * flooding.Speed), flooding.MinIntegrity, 1);
            if (!World.Has<BuoyantBody>(sensor.BuoyantBody))
                continue;

            var body = World.Body(sensor.BuoyantBody);
            var place = body.Transform.TransformPoint(sensor.LocalPosition);
            if (place.Y < ShipDiveData.UnderWaterLevel)
                body.ApplyImpulse(-body.VelocityAt(place) * (DeltaTime * Damping), place);
        }
    }
}
