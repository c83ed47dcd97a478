using Vantor.Entities;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.TestSail;

/// <summary>What the gauges read of a ship in one frame. Angles are degrees, clockwise and to starboard.</summary>
/// <param name="Speed">Metres a second; negative astern.</param>
/// <param name="SpeedShare">Of full speed ahead.</param>
/// <param name="Rudder">From -1, hard to port, to 1.</param>
public readonly record struct ShipReadings(
    Vector3 Position, Quaternion Rotation, float Speed, float SpeedShare, float Rudder, HealthData Health, bool IsSunk)
{
    /// <summary>From north, 0 to 360.</summary>
    public float Heading => Maths.Repeat(Rotation.Forward().Heading(), 360);
    public float Heel => MathF.Atan2(-Rotation.Right().Y, Rotation.Up().Y) * Maths.ToDegrees;
    public float Hull => IsSunk ? 0 : Maths.Clamp01(Health.RawHealth / Health.MaxHealth);

    /// <summary>Null while there is no such ship.</summary>
    public static ShipReadings? Of(World world, Entity ship)
    {
        if (!world.TryGet(ship, out ShipTrailViewData way) || !world.TryGet(ship, out TransformViewData pose))
            return null;
        float speed = Vector3.Dot(way.LinearVelocity, way.TransformForward);
        return new ShipReadings(
            pose.Position, pose.Rotation, speed, ShareOf(speed, way.EngineMaxVelocity),
            ShareOf(-way.CurrentRudderAngle, way.MaxRudderAngle), world.Get<HealthData>(ship), world.Has<DeadTag>(ship));
    }

    static float ShareOf(float value, float most) => most > 0 ? value / most : 0;
}
