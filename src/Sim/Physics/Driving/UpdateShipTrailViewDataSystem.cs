using Vantor.Bodies;

namespace Zeph.Physics.Driving;

/// <summary>Gathers what wake, engine sound, rudders and gauges show of a ship.</summary>
public sealed class UpdateShipTrailViewDataSystem : EntitySystem
{
    /// <summary>How quickly the throttle shown for another client's ship approaches what its speed needs. A gain shows at once.</summary>
    const float TrustInSpeed = 1;

    /// <summary>The share of its speed that a ship loses at full helm.</summary>
    const float TurnCost = 0.2f;

    /// <summary>
    /// Degrees a second that a ship turns at full helm and top speed, for each metre per second squared by which its engine can accelerate
    /// it; and the share of them that is left when it hardly moves. Both are about right for every class.
    /// </summary>
    const float TurnForPower = 8, TurnAtRest = 0.2f;

    static readonly Query _Ships = Query.All<ShipTrailViewData, ShipControlsData, TransformData, BodyVelocity, BuoyancySensorElement>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            if (World.Buffer<BuoyancySensorElement>(ship) is not [var bow, ..])
                continue;

            var controls = World.Get<ShipControlsData>(ship);
            var engine = World.Get<Engine>(controls.Engine);
            var rudder = World.Get<Rudder>(controls.Rudder);
            ref var view = ref World.Get<ShipTrailViewData>(ship);
            if (World.Has<RemoteTag>(ship))
            {
                GuessControls(World.Body(ship), engine, rudder, ref view);
            }
            else
            {
                view.EngineThrottle = engine.Throttle;
                view.EngineMoveThrottle = engine.MoveThrottle;
                view.CurrentRudderAngle = rudder.CurrentRudderAngle;
            }

            view.TransformForward = World.Get<TransformData>(ship).Forward;
            view.LinearVelocity = World.Get<BodyVelocity>(ship).Linear;
            view.EngineMaxVelocity = engine.MaxVelocity;
            view.MaxRudderAngle = rudder.CurrentMaxRudderAngle;
            view.FrontSensorPosition = World.PositionOf(bow.Entity);
            view.FrontSensorSampleY = World.Get<OceanSampler>(bow.Entity).Result.Position.Y;
        }
    }

    /// <summary>
    /// Another client sends only how its ship moves, and the engine and rudder here must stand still, or they would move it too. So both
    /// are shown as the ship's motion requires.
    /// </summary>
    /// <param name="view">Still as it was in the last frame.</param>
    void GuessControls(Body body, in Engine engine, in Rudder rudder, ref ShipTrailViewData view)
    {
        if (engine.CurrentEnginePower <= 0)
            return;

        var forward = body.Transform.Forward;
        float headway = Vector3.Dot(body.Velocity.Linear, forward), gained = headway - Vector3.Dot(view.LinearVelocity, forward);
        float secondsToGain = body.Data.Mass / engine.CurrentEnginePower;
        float speedShare = headway / engine.MaxVelocity * engine.MaxEnginePower / engine.CurrentEnginePower;

        float fullTurn = TurnForPower / secondsToGain * float.Lerp(TurnAtRest, 1, MathF.Abs(speedShare));
        float turn = body.WorldAngularVelocity.Y * Maths.ToDegrees / fullTurn;
        float helm = Maths.Clamp(turn, -1, 1) * Maths.Clamp(headway, -1, 1);
        view.CurrentRudderAngle = Maths.MoveTowards(
            view.CurrentRudderAngle, -helm * rudder.CurrentMaxRudderAngle, rudder.CurrentRudderAngleSpeed * DeltaTime);

        float lastThrust = view.EngineThrottle * (view.EngineThrottle < 0 ? MovementSystem.ReverseShare : 1);
        float steadyThrust = speedShare / (1 - TurnCost * MathF.Abs(helm));
        float thrust = float.Lerp(lastThrust, steadyThrust, Maths.ApproachShare(TrustInSpeed, DeltaTime));
        thrust += gained * secondsToGain * TrustInSpeed;
        view.EngineThrottle = Maths.Clamp(thrust < 0 ? thrust / MovementSystem.ReverseShare : thrust, -1, 1);
        view.EngineMoveThrottle = view.EngineThrottle;
    }
}
