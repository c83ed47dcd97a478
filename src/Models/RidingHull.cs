using Vantor.Drawing.Outdoors;
using Zeph.Models.Land;

namespace Zeph.Models;

/// <summary>Makes ships that are only for show ride the drawn waves, at anchor or on a straight course.</summary>
public sealed class RidingHull : Component
{
    /// <summary>The share of the waves' slope that a hull follows in its roll.</summary>
    const float RollShare = 0.35f;

    public required float Length { get; init; }
    public required float Beam { get; init; }
    public required MapPlace Place { get; set; }

    /// <summary>Metres a second.</summary>
    public float Speed { get; init; }

    /// <summary>Moves with the ship, but neither heaves nor turns: the place for cameras.</summary>
    public Transform? Follower { get; init; }

    protected override void OnCreated()
    {
        Transform.SetPose(Place.Position, Place.Rotation);
        if (Speed > 0)
            Object.Add(new Wake { Length = Length, Beam = Beam }).BeginUnderWay(Speed);
    }

    protected override void OnFrame()
    {
        if (Sea.Current is not { } sea)
            return;
        Place = Place.Moved(new Vector2(0, Speed * App.Clock.DeltaTime));
        var middle = Place.Position;
        var level = Place.Rotation;
        Follower?.Position = middle;

        Vector3 along = level.Forward() * Length * 0.36f, across = level.Right() * Beam * 0.5f;
        float bow = sea.HeightAt(middle + along), stern = sea.HeightAt(middle - along);
        float starboard = sea.HeightAt(middle + across), port = sea.HeightAt(middle - across);
        float pitch = MathF.Atan2(stern - bow, 2 * along.Length()) * Maths.ToDegrees;
        float roll = MathF.Atan2(starboard - port, 2 * across.Length()) * Maths.ToDegrees * RollShare;
        Transform.SetPose(middle.WithY((bow + stern + starboard + port) / 4), Rotations.Euler(pitch, Place.Heading, roll));
    }
}
