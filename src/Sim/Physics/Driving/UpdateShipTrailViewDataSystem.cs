using Vantor.Bodies;

namespace Zeph.Physics.Driving;

/// <summary>Gathers what wake, engine sound and gauges show of a ship.</summary>
public sealed class UpdateShipTrailViewDataSystem : EntitySystem
{
    static readonly Query _Ships = Query.All<ShipTrailViewData, ShipControlsData, TransformData, BodyVelocity, BuoyancySensorElement>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            if (World.Buffer<BuoyancySensorElement>(ship) is not [var bow, ..])
                continue;

            var controls = World.Get<ShipControlsData>(ship);
            var (engine, rudder) = (World.Get<Engine>(controls.Engine), World.Get<Rudder>(controls.Rudder));
            World.Get<ShipTrailViewData>(ship) = new ShipTrailViewData
            {
                TransformForward = World.Get<TransformData>(ship).Forward,
                LinearVelocity = World.Get<BodyVelocity>(ship).Linear,
                EngineMaxVelocity = engine.MaxVelocity,
                EngineThrottle = engine.Throttle,
                EngineMoveThrottle = engine.MoveThrottle,
                CurrentRudderAngle = rudder.CurrentRudderAngle,
                MaxRudderAngle = rudder.CurrentMaxRudderAngle,
                FrontSensorPosition = World.PositionOf(bow.Entity),
                FrontSensorSampleY = World.Get<OceanSampler>(bow.Entity).Result.Position.Y,
            };
        }
    }
}
