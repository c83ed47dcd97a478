namespace Zeph.Weapons.Targeting;

/// <summary>The angles around a sight within which something counts as pointed at: degrees to each side, and up and down.</summary>
readonly record struct SightWindow(float HalfWidth, float HalfHeight)
{
    /// <summary>Metres from which nearness no longer counts for a target.</summary>
    public const float DetectionDistance = 500;

    const float AngleWeightH = 1.75f;
    const float AngleWeightV = 0.5f;
    const float DistWeight = 0.5f;

    /// <summary>The share of the height in which a new target is taken, so that one on the edge does not flicker.</summary>
    const float NewTargetHeightShare = 0.9f;

    const float UnzoomedFieldOfView = 60;

    /// <summary>The parts of the field of view, which is given for the picture's height, that lie to either side, and above and below.</summary>
    const float HalfPictureWidth = 0.9f, HalfPictureHeight = 0.5f;

    /// <summary>The share of the unzoomed view that a pawn sees. The camera's zoom affects only the pawn that the player has.</summary>
    public static float ZoomShareOf(World world, Entity pawn)
    {
        ref readonly var camera = ref world.Singleton<CameraInfo>();
        return IsZoomed(world, pawn) ? (camera.ZoomFOVRange.X + camera.ZoomFOVRange.Y) / 2 / UnzoomedFieldOfView : 1;
    }

    /// <summary>
    /// Whether the picture is large enough for something that is so many degrees off. Judged by how far the telescope would zoom in on it:
    /// by the present zoom, which depends on the target, two ships could take turns.
    /// </summary>
    public static bool IsInPicture(World world, Entity pawn, float sideways, float upwards, float distance)
    {
        if (!IsZoomed(world, pawn))
            return true;

        float fieldOfView = CameraInfo.ZoomedFov(world.Singleton<CameraInfo>().ZoomFOVRange, distance);
        return sideways <= HalfPictureWidth * fieldOfView && upwards <= HalfPictureHeight * fieldOfView;
    }

    /// <summary>Degrees by which a direction leans towards either end of one of the sight's axes.</summary>
    public static float AngleAlong(Vector3 axis, Vector3 way) =>
        MathF.Asin(Maths.AtMost(MathF.Abs(Vector3.Dot(way.Normalized(), axis)), 1)) * Maths.ToDegrees;

    public static float DistanceScore(float distance) => DistWeight * Maths.Clamp01(1 - distance / DetectionDistance);

    public SightWindow Scaled(float share) => new(HalfWidth * share, HalfHeight * share);

    public float HeightFor(bool isCurrentTarget) => isCurrentTarget ? HalfHeight : HalfHeight * NewTargetHeightShare;

    /// <summary>Highest in the middle of the window, 0 in its corners.</summary>
    public float AngleScore(float sideways, float upwards) =>
        AngleWeightH * (1 - sideways / HalfWidth) + AngleWeightV * (1 - upwards / HalfHeight);

    static bool IsZoomed(World world, Entity pawn) => world.Singleton<CameraInfo>().Zoom && world.Has<LocalPlayerControlTag>(pawn);
}
