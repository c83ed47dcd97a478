using Vantor.Bodies;

namespace Zeph.Physics.Sinking;

/// <summary>Starts the flooding of a new wreck: a separate entity keeps the list of sensors that are still sound.</summary>
public sealed class SinkSystem : EntitySystem
{
    const int SensorGroupSize = 4;

    static readonly Query _NewWrecks =
        Query.All<DeadTag, ShipTag, SinkConfigData, BuoyancySensorElement>().Present<BodyCollider>().None<SinkTag>();

    protected override void OnUpdate()
    {
        foreach (var wreck in World.Each(_NewWrecks))
        {
            World.Add<SinkTag>(wreck);
            var sensors = World.Buffer<BuoyancySensorElement>(wreck);
            var sinking = World.Create(new SinkShipData
            {
                ShipSizeKoeff = World.Get<BodyCollider>(wreck).Shape.Bounds.Size.Z,
                StartSensorsCount = sensors.Count,
                SensorGroupSize = SensorGroupSize,

                // The room can count a loss whose last blow was not seen here.
                DestructionPosition = World.TryGet(wreck, out FatalDamageData fatal)
                    ? fatal.HitPosition
                    : World.Get<TransformData>(wreck).Position,
            });
            World.Add(sinking, World.Get<SinkConfigData>(wreck));
            World.AddBuffer<BuoyancySensorElement>(sinking).AddRange(sensors.Span);
        }
    }
}
