using Vantor.Bodies;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Keeps a camera out of the land, of other ships and of the waves: well above them, or well below while its target has dived.
/// </summary>
/// <param name="groundHeight">The height of the land or the sea floor at a place; null on the open sea.</param>
/// <param name="skyline">The height of the land with the buildings that block the view; null on the open sea.</param>
public sealed class CameraClearance(ClearanceSettings settings, Func<Vector2, float>? groundHeight, Func<Vector2, float>? skyline)
{
    /// <summary>The number of steps in which the line of sight is searched for land.</summary>
    const int SightSteps = 24;

    /// <summary>
    /// Metres by which the line of sight to a dived boat must clear the sea floor before the camera follows it down. Without them the
    /// camera would bob over every bank.
    /// </summary>
    const float FreeToDive = 1;

    /// <summary>A roof hides an airplane only from this many metres above it. The deck on which it stands does not.</summary>
    const float HidingHeight = 0.5f;

    /// <summary>
    /// However near a cliff is, the eye stays at least this many times as far from its centre as the centre is above the decks.
    /// </summary>
    const float ClearOfDecks = 2;

    /// <summary>Metres between a wall and the eye in front of it, so that bridge wings and balconies do not cover the view.</summary>
    const float WallGap = 0.8f;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    /// <summary>
    /// Directions beside the view, in degrees to either side, that are searched for land too. The eye may be further out than the free
    /// distance there by the leeway, a share of its full distance: the smaller the angle, the sooner the view will have turned to that
    /// land.
    /// </summary>
    static readonly (float Degrees, float Leeway)[] _Outlook = [(5, 0), (11, 0.18f), (18, 0.39f), (26, 0.63f)];

    bool _HasDived;

    /// <summary>
    /// How far the camera has passed from above the water (0) to below it (1); null before the first frame with a target.
    /// </summary>
    float? _Passage;

    /// <summary>The share of its distance from the centre that the eye keeps; null before the first frame with a target.</summary>
    float? _Reach;

    /// <summary>The share of its distance from an airplane that the eye keeps, so that no tower hides the airplane.</summary>
    float _ReachBeforeTower = 1;

    /// <summary>The carrier of the followed airplane. It is a field, so that the delegate that reads it is allocated only once.</summary>
    (CameraObstacleData Hull, TransformViewData Pose, float LowestTower) _Carrier;

    Func<Vector2, float> TowersOfCarrier => field ??= TowerOfCarrier;

    public bool IsUnderWater => _Passage > 0;

    public void Reset()
    {
        _HasDived = false;
        _Passage = null;
        _Reach = null;
        _ReachBeforeTower = 1;
    }

    public Vector3 KeepClear(Vector3 wanted, World world, ICameraTargetView target, bool mayDive)
    {
        // A swell that washes over a surfaced boat is no dive. A boat that is surfacing counts as dived until it is up.
        _HasDived = world.TryGet(target.Entity, out ShipDiveData dive) && dive.IsUnderWater && (dive.Dive || _HasDived);

        float sea = OceanSampling.GetOceanSample(wanted).Position.Y;
        float floor = (groundHeight?.Invoke(wanted.XZ()) ?? float.NegativeInfinity) + settings.AboveGround;
        float ceiling = sea - settings.BelowWater;
        float below = Math.Max(Math.Min(wanted.Y, ceiling), floor);
        float side = mayDive && _HasDived && floor < ceiling && SeesThroughWater(wanted.WithY(below), target.Position) ? 1 : 0;
        _Passage = Maths.MoveTowards(_Passage ?? side, side, Clock.Current.DeltaTime / settings.PassageSeconds);

        float above = Math.Max(HeightOverHulls(wanted, world, target.Entity), sea + settings.AboveWater);
        return wanted.WithY(Math.Max(float.Lerp(above, below, Maths.SmoothStep(0, 1, _Passage.Value)), floor));
    }

    /// <summary>
    /// Brings the eye nearer to the point that it orbits, until no land lies between it and its target. This begins while the land is still
    /// beside the view, so that the camera does not jump when the land comes in between.
    /// </summary>
    /// <param name="seen">The part of the target that must stay visible.</param>
    public Vector3 KeepInSight(Vector3 eye, Vector3 centre, Vector3 seen, World world)
    {
        if (skyline is null)
            return eye;

        float nearest = Math.Min(ClearOfDecks * Vector3.Distance(centre, seen) / Vector3.Distance(centre, eye), 1);
        float free = FreeShare(eye, seen, world), wanted = Math.Min(free, SeenShare(eye, seen, skyline));
        foreach (var (degrees, leeway) in _Outlook)
        {
            float right = FreeShare(Aside(degrees), seen, world), left = FreeShare(Aside(-degrees), seen, world);
            wanted = Math.Min(wanted, Math.Min(right, left) + leeway);
        }

        wanted = Math.Max(wanted, nearest);
        float seconds = wanted < _Reach ? settings.ApproachSeconds : settings.RetreatSeconds;
        float reach = Maths.MoveTowards(_Reach ?? wanted, wanted, Clock.Current.DeltaTime / seconds);
        _Reach = Math.Min(reach, Math.Max(free, nearest));
        return Vector3.Lerp(centre, eye, _Reach.Value);

        Vector3 Aside(float degrees) => centre + Rotations.AngleAxis(degrees, Vectors.Up).Rotate(eye - centre);
    }

    /// <summary>
    /// Brings the eye in front of the carrier's tower when that would hide the airplane: at once, since the path there leads through rooms.
    /// The eye goes back slowly.
    /// </summary>
    public Vector3 KeepBeforeTower(Vector3 eye, World world, ICameraTargetView target)
    {
        var carrier = world.Has<AirplaneTag>(target.Entity) ? world.CarrierOf(target.Entity) : Entity.Null;
        if (!world.TryGet(carrier, out CameraObstacleData hull) || !world.TryGet(carrier, out TransformViewData pose))
            return eye;

        _Carrier = (hull, pose, target.Position.Y + HidingHeight);
        float further = _ReachBeforeTower + Clock.Current.DeltaTime / settings.RetreatSeconds;
        float seen = SeenShare(eye, target.Position, TowersOfCarrier);
        if (seen < 1)
            seen = Math.Max(seen - WallGap / Vector3.Distance(eye, target.Position), settings.NearestShare);
        _ReachBeforeTower = Math.Min(seen, further);
        return Vector3.Lerp(target.Position, eye, _ReachBeforeTower);
    }

    /// <summary>In shallows a bank may hide the boat from below.</summary>
    bool SeesThroughWater(Vector3 eye, Vector3 boat)
    {
        var margin = Vectors.Up * (_Passage > 0 ? 0 : FreeToDive);
        return SeenShare(eye - margin, boat - margin, groundHeight) == 1;
    }

    /// <summary>The share of the line from the target to the eye that is free, ending a little short of the first land or arch.</summary>
    float FreeShare(Vector3 eye, Vector3 seen, World world) => world.Bodies.CastRay(seen, eye, _Land, out var hit)
        ? hit.Fraction - WallGap / Vector3.Distance(eye, seen)
        : 1;

    /// <summary>The share of the line from the centre to the eye before the first height that rises above it.</summary>
    float SeenShare(Vector3 eye, Vector3 centre, Func<Vector2, float>? heights)
    {
        for (int step = 1; heights is not null && step <= SightSteps; step++)
        {
            var point = Vector3.Lerp(centre, eye, step / (float)SightSteps);
            if (heights(point.XZ()) > point.Y)
                return (step - 1) / (float)SightSteps;
        }

        return 1;
    }

    float TowerOfCarrier(Vector2 place)
    {
        var (hull, pose, lowest) = _Carrier;
        float roof = pose.Position.Y + (hull.RoofAt?.Invoke(PlaceOn(pose, place.AtHeight(0))) ?? 0);
        return roof > lowest ? roof : float.NegativeInfinity;
    }

    static Vector2 PlaceOn(in TransformViewData hull, Vector3 point) =>
        Quaternion.Conjugate(hull.Rotation).Rotate((point - hull.Position).WithY(0)).XZ();

    /// <summary>Treats every other hull as a hill with gentle sides, so that the camera is lifted over it without a jolt.</summary>
    float HeightOverHulls(Vector3 wanted, World world, Entity followed)
    {
        // Behind an airplane on its runway the camera stays down on the deck.
        var ownShip = world.Has<AirplaneTag>(followed) ? world.CarrierOf(followed) : Entity.Null;
        float height = wanted.Y;
        foreach (var hull in world.Each<CameraObstacleData, TransformViewData>())
        {
            if (hull == followed || hull == ownShip)
                continue;

            var size = world.Get<CameraObstacleData>(hull).Size;
            var pose = world.Get<TransformViewData>(hull);
            var place = PlaceOn(pose, wanted);
            float gap = Vector2.Max(Vector2.Abs(place) - size.XZ() / 2, Vector2.Zero).Length();
            float top = pose.Position.Y + size.Y + settings.AboveHull;
            height = Math.Max(height, float.Lerp(top, wanted.Y, Maths.SmoothStep(0, 1, gap / settings.HullSlope)));
        }

        return height;
    }
}
