namespace Zeph.Hangar.Bay;

/// <summary>Moves a line of objects round a closed path, each facing its direction of travel.</summary>
public sealed class SplineCurveController : Component, ISceneSetting
{
    /// <summary>Metres ahead on the path at which a rider looks.</summary>
    const float LookAhead = 2;

    float _Path;

    public required ClosedSpline Spline { get; init; }

    /// <summary>The first leads; the others follow in its track, <see cref="Spacing"/> metres apart.</summary>
    public required IReadOnlyList<Transform> Riders { get; init; }

    public float Spacing { get; init; }

    /// <summary>A fraction of the path's length.</summary>
    public float StartPosition { get; init; }

    /// <summary>Metres a second.</summary>
    public float Speed { get; set; } = 1;

    protected override void OnCreated() => MoveTo(Spline.Length * StartPosition);

    protected override void OnFrame() => MoveTo(_Path + Speed * App.Clock.DeltaTime);

    void MoveTo(float path)
    {
        _Path = path % Spline.Length;
        for (int i = 0; i < Riders.Count; i++)
        {
            float own = _Path - i * Spacing;
            var position = Spline.PositionAt(own / Spline.Length);
            var ahead = Spline.PositionAt((own + LookAhead) / Spline.Length);
            Riders[i].SetPose(position, Rotations.Look(ahead - position));
        }
    }
}
