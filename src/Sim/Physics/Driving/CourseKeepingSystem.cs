using Vantor.Bodies;

namespace Zeph.Physics.Driving;

/// <summary>The helmsman: a ship under way with its rudder centred keeps its course, off which the waves would slowly push it.</summary>
public sealed class CourseKeepingSystem : EntitySystem
{
    /// <summary>Seconds in which a turn dies away after the rudder is centred; the course is the heading at their end.</summary>
    const float SettlingSeconds = 2;

    /// <summary>Degrees off course that no wave causes, only a ram, a shore or the border. The ship then keeps to a new course.</summary>
    const float GivesWayAt = 8;

    /// <summary>Degrees a second that the turn back gains each second, for each degree off course.</summary>
    const float Firmness = 1.2f;

    static readonly Query _Ships = Query.All<ShipControlsData, BodyData, BodyVelocity>().None<DeadTag, ShipAnchorData>();

    protected override void OnUpdate()
    {
        foreach (var ship in World.Each(_Ships))
        {
            var controls = World.Get<ShipControlsData>(ship);
            var body = World.Body(ship);
            ref var rudder = ref World.Get<Rudder>(controls.Rudder);
            float heading = body.Transform.Forward.Heading();
            float offCourse = Maths.DeltaAngle(heading, rudder.Course);

            bool isTurning = rudder.CurrentRudderAngle != 0 || MathF.Abs(offCourse) > GivesWayAt;
            rudder.SettlingTime = isTurning ? SettlingSeconds : rudder.SettlingTime - DeltaTime;
            if (rudder.SettlingTime > 0 || World.Get<Engine>(controls.Engine).MoveThrottle == 0)
                rudder.Course = heading;
            else
                body.WorldAngularVelocity += Vectors.Up * (offCourse * Firmness * DeltaTime * Maths.ToRadians);
        }
    }
}
