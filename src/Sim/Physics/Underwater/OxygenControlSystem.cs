namespace Zeph.Physics.Underwater;

/// <summary>Uses a submarine's air while it is down and refills it above. With none left it must come up and stay up.</summary>
public sealed class OxygenControlSystem : EntitySystem
{
    /// <summary>The share of its air with which an exhausted submarine may dive again.</summary>
    public const float CriticalOxygenValue = 0.3f;

    static readonly Query _Living = Query.All<ShipDiveData, OxygenData>().Present<LockDiveTag>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each<OxygenData, TransformViewData>())
        {
            ref var air = ref World.Get<OxygenData>(hull);
            bool isDown = World.Get<TransformViewData>(hull).Position.Y <= ShipDiveData.UnderWaterLevel;
            air.CurrentOxygen = Maths.Clamp(air.CurrentOxygen + DeltaTime * (isDown ? -air.Rate : air.Recovery), 0, air.OxygenMax);
        }

        foreach (var submarine in World.Each(_Living))
        {
            var air = World.Get<OxygenData>(submarine);
            if (air.CurrentOxygen > 0 && !World.IsEnabled<LockDiveTag>(submarine))
                continue;

            World.Get<ShipDiveData>(submarine).Dive = false;
            World.Enable<LockDiveTag>(submarine, air.CurrentOxygen < air.OxygenMax * CriticalOxygenValue);
        }
    }
}
