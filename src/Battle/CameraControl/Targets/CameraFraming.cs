namespace Zeph.CameraControl;

/// <summary>How the camera frames a target. In content the lengths are shares of the target's size.</summary>
/// <param name="Margin">Metres added to a target's length, since small craft are taller for their length than big ones.</param>
/// <param name="Offset">The camera's offset from the point about which it is raised and lowered.</param>
/// <param name="Rail">The length of the line on which the point that the camera circles slides.</param>
public sealed record CameraFraming(
    float Margin, float Height, float Distance, Vector3 Offset, float Rail, float MinElevation, float MaxElevation, float Fov,
    float HorizontalShift = 0)
{
    /// <summary>The framing in metres, for a target of the given length.</summary>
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
