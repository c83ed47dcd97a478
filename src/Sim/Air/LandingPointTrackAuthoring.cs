namespace Zeph.Air;

/// <summary>The path of one vehicle up to its landing point, laid onto the ground when it is converted.</summary>
public sealed class LandingPointTrackAuthoring : Authoring
{
    const float GroundReach = 10;

    /// <summary>An offset that divides the path evenly must not lose its last step to rounding.</summary>
    const float Tolerance = 0.001f;

    /// <summary>The path in world space, from 0 at the water to 1 at the point.</summary>
    public required Func<float, Vector3> Track;

    /// <summary>The point of the ground above or below a place, with its normal; null where there is only water.</summary>
    public required Func<Vector3, (Vector3 Point, Vector3 Normal)?> Ground;

    /// <summary>The share of the path from one step to the next.</summary>
    public float SampleOffset = 0.2f;

    /// <summary>Faces the way the vehicle does at the end.</summary>
    public required SceneObject FinalRotation;

    public required SceneObject HelicopterLandingPoint;

    public override void Bake(Baker baker)
    {
        float spans = 1 / SampleOffset;
        var steps = baker.AddBuffer<LandingPointTrackStep>();
        for (int index = 0; float.IsFinite(spans) && index < (int)(spans + Tolerance); index++)
            steps.Add(StepAt(Track(SampleOffset * index)));
        steps.Add(StepAt(Track(1)));

        var setDown = StepAt(HelicopterLandingPoint.Transform.Position).Position;
        baker.Add(new HelicopterLandingPointData { Position = setDown, Rotation = Rotations.Look(steps[^1].Position - setDown) });
    }

    LandingPointTrackStep StepAt(Vector3 place)
    {
        var (point, normal) = Ground(place) is { } ground && MathF.Abs(ground.Point.Y - place.Y) <= GroundReach
            ? ground
            : (place, Vectors.Up);
        return new LandingPointTrackStep { Position = point, Normal = normal, Rotation = FinalRotation.Transform.Rotation };
    }
}
