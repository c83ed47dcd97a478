using Vantor.Drawing.Outdoors;

namespace Zeph.Gallery.Drawing;

/// <summary>Sails its object on a circle or straight on, riding the drawn waves: a stand-in for the simulation.</summary>
sealed class Sailing : Component
{
    public required float Length { get; init; }
    public required float Beam { get; init; }
    public float Speed { get; init; } = 4;

    /// <summary>Degrees a second, positive to starboard.</summary>
    public float Turn { get; init; }
    public float Depth { get; init; }
    public float Heading { get; set; }

    protected override void OnCreated()
    {
        Transform.Euler = new Vector3(0, Heading, 0);
        if (Depth < 1)
            Object.Add(new Wake { Length = Length, Beam = Beam }).BeginUnderWay(Speed);
    }

    protected override void OnFrame()
    {
        Heading += Turn * App.Clock.DeltaTime;
        var level = Rotations.Euler(0, Heading, 0);
        var place = Transform.Position + level.Forward() * Speed * App.Clock.DeltaTime;
        Vector3 along = level.Forward() * Length * 0.36f, across = level.Right() * Beam * 0.4f;
        var sea = Sea.Current!;
        float bow = sea.HeightAt(place + along), stern = sea.HeightAt(place - along);
        float starboard = sea.HeightAt(place + across), port = sea.HeightAt(place - across);

        float pitch = MathF.Atan2(stern - bow, 2 * along.Length()) * Maths.ToDegrees;
        float roll = MathF.Atan2(starboard - port, 2 * across.Length()) * Maths.ToDegrees * 0.35f + Turn * 0.4f;
        Transform.SetPose(place.WithY((bow + stern + starboard + port) / 4 - Depth), Rotations.Euler(pitch, Heading, roll));
    }
}
