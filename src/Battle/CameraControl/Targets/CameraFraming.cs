namespace Zeph.CameraControl;

/// <summary>How a target wants to be looked at. In content its lengths are shares of the target's size.</summary>
/// <param name="Margin">Metres added to a target's length, since small craft stand taller for their length than big ones.</param>
/// <param name="Offset">Of the camera from the point about which it is raised and lowered.</param>
/// <param name="Rail">The length of the line on which the point that the camera circles slides.</param>
public sealed record CameraFraming(
    float Margin, float Height, float Distance, Vector3 Offset, float Rail, float MinElevation, float MaxElevation, float Fov,
    float HorizontalShift = 0)
{
    /// <summary>The same in metres, for a target of this length.</summary>
    public CameraFraming For(float length)
    {
        float size = length + Margin;
        return this with
        {
            Height = Height * size,
            Distance = Distance * size,
            HorizontalShift = HorizontalShift * size,
            Offset = Offset * size,
            Rail = Rail * size,
        };
    }
}
