using Vantor.Bodies;

namespace Zeph.Physics.Driving;

/// <summary>Engine and rudder push the ship. Nothing caps its speed: that settles where thrust and drag balance.</summary>
public sealed class MovementSystem : EntitySystem
{
    /// <summary>The share of the thrust in reverse gear, and ahead while the ship still goes astern.</summary>
    public const float ReverseShare = 0.45f;

    /// <summary>Metres of lever by which the engine's power turns the hull at full rudder.</summary>
    const float TurningLever = 0.65f;

    static readonly Query _UnderWay = Query.All<ShipControlsData, BodyData, BodyVelocity>().None<DeadTag, ShipAnchorData>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_UnderWay))
        {
            var controls = World.Get<ShipControlsData>(ship);
            var engine = World.Get<Engine>(controls.Engine);
            var rudder = World.Get<Rudder>(controls.Rudder);
            var body = World.Body(ship);
            var forward = body.Transform.Forward;
            var way = body.Velocity.Linear.WithY(0);
            float headway = Vector3.Dot(forward, way);

            var force = SideForce(rudder, forward, way) + Turned(forward, rudder.CurrentRudderAngle) * Thrust(engine, headway);
            body.ApplyImpulse(force * DeltaTime, World.ComputeMatrix(controls.Engine).Position);
            if (rudder.CurrentMaxRudderAngle > 0)
            {
                float helm = -rudder.CurrentRudderAngle / rudder.CurrentMaxRudderAngle;
                float torque = helm * engine.CurrentEnginePower * Maths.Clamp(headway, -1, 1) * TurningLever;
                body.ApplyAngularImpulse(Vectors.Up * (torque * DeltaTime));
            }
        }
    }

    /// <summary>A force across the ship's motion, which bends the motion towards the line of the rudder.</summary>
    static Vector3 SideForce(in Rudder rudder, Vector3 forward, Vector3 way)
    {
        var blade = Turned(forward, rudder.ApplyEngineRotation * rudder.CurrentRudderAngle);
        var course = way.Normalized();
        float along = Vector3.Dot(blade, course);
        return (blade - along * course) * (Maths.Sign(along) * rudder.SteerSurface * way.LengthSquared());
    }

    static float Thrust(in Engine engine, float headway)
    {
        bool isHampered = engine.MoveThrottle < 0 || (engine.MoveThrottle > 0 && headway * engine.Throttle < 0);
        return engine.Throttle * engine.CurrentEnginePower * (isHampered ? ReverseShare : 1);
    }

    static Vector3 Turned(Vector3 direction, float degrees) => Rotations.AngleAxis(degrees, Vectors.Up).Rotate(direction);
}
