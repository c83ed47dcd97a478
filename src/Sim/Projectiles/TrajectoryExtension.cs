namespace Zeph.Projectiles;

/// <summary>Steering of guided projectiles. Every client flies its own copy of each, so nothing here may differ between machines.</summary>
public static class TrajectoryExtension
{
    /// <summary>Metres of flight over which the sway changes its side.</summary>
    const float NoiseLength = 100;

    /// <summary>Degrees from straight up by which the sway leans to either side.</summary>
    const float MaxSway = 90;

    /// <summary>Metres of flight up to which the height curve has its own size, and from which it grows no more.</summary>
    const float ShortFlight = 50, LongFlight = 300;

    /// <summary>The new flight direction: towards a point ahead on the line to the target, lifted and swayed by the curves.</summary>
    public static Vector3 GetCurveTrajectorySteerDirection(
        ref ProjectileDirectionData projectileDirectionData, in ProjectileTrajectoryCurveData curveData,
        Vector3 currentPosition, Vector3 targetPosition, Quaternion currentRotation, float speed, float deltaTime)
    {
        ref var flight = ref projectileDirectionData;
        var way = targetPosition - currentPosition;
        float distance = way.Length();
        var direction = way.Normalized();
        if (direction == Vector3.Zero)
            return currentRotation.Forward();

        var step = MathF.Min(curveData.PeekTime * speed, distance);
        var peek = currentPosition + direction * step;
        var remaining = Vector3.Dot(targetPosition - peek, way.WithY(0).Normalized());
        var fraction = flight.LastPeekFraction = MathF.Max(Maths.Clamp01(1 - remaining / flight.InitialMagnitude), flight.LastPeekFraction);

        var noise = Noise.Perlin(peek.X / NoiseLength + flight.NoiseScale, peek.Z / NoiseLength + flight.NoiseScale);
        var side = Rotations.AngleAxis((2 * noise - 1) * MaxSway, direction).Up();
        var sway = side * (curveData.OffsetCurveData.CubicCurve(fraction).Y * flight.OffsetScale) * step;
        var height = CalculateTargetHeightForCurveTrajectory(flight, curveData, fraction, targetPosition);
        var peekTarget = (peek + sway).WithY(Maths.Clamp(height, curveData.HeightCorridor.X, curveData.HeightCorridor.Y));

        var damping = CalculateRotationSpeedDamping(distance, fraction, curveData);
        return ProcessSteerDirection(currentPosition, damping, currentRotation, peekTarget, deltaTime);
    }

    /// <summary>The new flight direction: towards a point ahead on a fixed ray.</summary>
    public static Vector3 GetRayTrajectorySteerDirection(
        in ProjectileTrajectoryCurveData curveData, Vector3 currentPosition, Quaternion currentRotation,
        Vector3 rayOrigin, Vector3 rayDirection, float speed, float deltaTime)
    {
        var peekTarget = GetClosestPointOnRay(rayOrigin, rayDirection, currentPosition) + rayDirection * speed * curveData.PeekTime;
        return ProcessSteerDirection(currentPosition, curveData.MinRotationSpeedDamping, currentRotation, peekTarget, deltaTime);
    }

    /// <param name="rotationSpeedDamping">The share of the remaining turn that is made in a second.</param>
    public static Vector3 ProcessSteerDirection(
        Vector3 currentPosition, float rotationSpeedDamping, Quaternion currentRotation, Vector3 peekTarget, float deltaTime)
    {
        var forward = currentRotation.Forward();
        var wanted = (peekTarget - currentPosition).Normalized();
        return wanted == Vector3.Zero ? forward : Vectors.Slerp(forward, wanted, Maths.Clamp01(rotationSpeedDamping * deltaTime));
    }

    /// <summary>The height curve on top of the straight line from launch to target; the longer the flight, the higher.</summary>
    public static float CalculateTargetHeightForCurveTrajectory(
        in ProjectileDirectionData projectileDirectionData, in ProjectileTrajectoryCurveData curveData,
        float peekFraction, Vector3 targetPosition)
    {
        var scale = MathF.Sqrt(Maths.Clamp(projectileDirectionData.InitialMagnitude, ShortFlight, LongFlight) / ShortFlight);
        var line = Maths.Lerp(projectileDirectionData.InitialHeight, targetPosition.Y, peekFraction);
        return curveData.HeightCurveData.CubicCurve(peekFraction).Y * curveData.HeightScale * scale + line;
    }

    /// <summary>The turn rate grows along the flight, and close to the target it moves on to the aggressive one.</summary>
    public static float CalculateRotationSpeedDamping(
        float distanceToTarget, float peekFraction, in ProjectileTrajectoryCurveData curveData)
    {
        float least = curveData.MinRotationSpeedDamping;
        float damping = least + (curveData.MaxRotationSpeedDamping - least) * peekFraction;
        float near = curveData.AggressiveDampingDistance;
        var aggressive = distanceToTarget < near ? 1 - distanceToTarget / near : 0;
        return damping + aggressive * (curveData.AggressiveAngleDamping - damping);
    }

    /// <summary>Never behind the origin; the direction must be of unit length.</summary>
    public static Vector3 GetClosestPointOnRay(Vector3 rayOrigin, Vector3 rayDirection, Vector3 point) =>
        rayOrigin + rayDirection * Maths.AtLeast(Vector3.Dot(rayDirection, point - rayOrigin), 0);

    [UnusedByGame]
    public static Vector3 GetClosestPointOnRay(this Ray ray, Vector3 point) => GetClosestPointOnRay(ray.Origin, ray.Direction, point);
}
