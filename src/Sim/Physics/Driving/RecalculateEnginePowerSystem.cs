using Vantor.Bodies;
using Zeph.Physics.Floating;

namespace Zeph.Physics.Driving;

/// <summary>Gives an engine the thrust that balances its hull's drag at its top speed.</summary>
public sealed class RecalculateEnginePowerSystem : EntitySystem
{
    static readonly Query _Asking = Query.All<RecalculateEnginePowerTag, BuoyantBody, ShipControlsData, BuoyancySensorElement, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Asking))
        {
            World.Remove<RecalculateEnginePowerTag>(ship);
            var sensors = World.Buffer<BuoyancySensorElement>(ship);
            if (sensors.IsEmpty)
                continue;

            var body = World.Get<BodyData>(ship);
            ref var engine = ref World.EngineOf(ship);
            engine.MaxEnginePower = engine.MaxVelocity * (WaterDrag(ship, sensors) + body.LinearDamping * body.Mass);
            engine.CurrentEnginePower = engine.MaxEnginePower;

            // The buffs must be applied to the new power.
            World.Enable<RecalculateStatTag>(ship);
        }
    }

    /// <summary>The drag on the hull for each metre a second of headway.</summary>
    float WaterDrag(Entity ship, Buffer<BuoyancySensorElement> sensors)
    {
        float dragMult = 0;
        foreach (var sensor in sensors)
            dragMult += BuoyancySettings.DragMultOf(World.Get<BuoyancySensor>(sensor.Entity));

        var buoyant = World.Get<BuoyantBody>(ship);
        float wet = World.TryGet(ship, out ShipDiveData diving) && diving.Dive ? 1 : buoyant.SubmersionRate;
        return dragMult / sensors.Count * buoyant.DragValue.Z * buoyant.Volume * wet * BuoyancySettings.WaterDamping;
    }
}
