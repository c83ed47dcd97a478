namespace Zeph.Weapons;

/// <summary>How a turret's heat scatters its shots: evenly over an ellipse. Spreads are radians to either side.</summary>
public static class TurretDispersion
{
    public static float GetHorizontalDispersion(in TurretDispersionData data) =>
        float.Lerp(data.MinHorizontalDispersion, data.MaxHorizontalDispersion, data.DispersionFraction);

    public static float GetVerticalDispersion(float horizontal) => horizontal * TurretDispersionData.DispersionAspectRatio;

    public static Quaternion GetRandomizedRotation(Quaternion baseRotation, in TurretDispersionData data, ref SeededRandom dice)
    {
        float horizontal = GetHorizontalDispersion(data);
        var degrees = dice.InsideUnitCircle() * new Vector2(GetVerticalDispersion(horizontal), horizontal) * Maths.ToDegrees;
        return Rotations.Euler(baseRotation.ToEuler() + new Vector3(degrees, 0));
    }
}
