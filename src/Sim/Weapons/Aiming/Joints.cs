namespace Zeph.Weapons.Aiming;

/// <summary>Moves the two joints of a weapon. Angles are degrees.</summary>
static class Joints
{
    /// <summary>Degrees from its goal within which a turret counts as at rest.</summary>
    public const float RestAngle = 1;

    /// <summary>Degrees times metres: an error of this divided by the distance puts the shot just under a metre beside its point.</summary>
    const float LockTargetRotationAngle = 55;

    /// <summary>Goes the short way round. On the way the angle may pass 180; in the end it is exactly the requested number.</summary>
    public static float MoveTheShortWay(float current, float target, float maxStep)
    {
        float turn = Maths.DeltaAngle(current, target);
        return MathF.Abs(turn) > maxStep ? current + MathF.CopySign(maxStep, turn) : target;
    }

    public static bool IsOnBearing(this in RotationData traverse, float distance) =>
        MathF.Abs(traverse.AimRotationAngle - traverse.CurrentRotationAngle) * distance < LockTargetRotationAngle;

    public static void Traverse(this World world, Entity weapon, ref RotationData traverse, float angle)
    {
        traverse.CurrentRotationAngle = angle;
        world.Get<TransformData>(traverse.RootOr(weapon)).Rotation = Quaternion.CreateFromAxisAngle(Vectors.Up, angle * Maths.ToRadians);
    }

    /// <param name="angle">A turn about x, so a negative one raises the barrels.</param>
    public static void Elevate(this World world, ref ElevationData elevation, float angle)
    {
        elevation.CurrentAngle = angle;
        world.Get<TransformData>(elevation.ElevationRoot).Rotation = Quaternion.CreateFromAxisAngle(Vectors.Right, angle * Maths.ToRadians);
    }

    /// <summary>The part that turns: a weapon without one turns as a whole.</summary>
    public static Entity RootOr(this in RotationData traverse, Entity weapon) =>
        traverse.RotationRoot.IsNull ? weapon : traverse.RotationRoot;
}
