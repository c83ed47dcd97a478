namespace Zeph.Presentation.SmokeScreens;

/// <summary>
/// The points of a smoke screen's shape, eased so that none pops: a new one swells, and one that is no longer reported slides into
/// its neighbour, or shrinks if it is the last.
/// </summary>
/// <param name="damping">The rate, per second, at which points follow.</param>
public sealed class ShapePositionsController(float damping)
{
    /// <summary>In metres from its neighbour, or as a share of the full radius.</summary>
    const float Vanished = 0.01f;

    readonly List<ShapePosition> _Points = [];

    /// <summary>Reports a point for this frame.</summary>
    /// <param name="radius">The share of the full radius with which it begins, if it is new.</param>
    /// <param name="forceUpdate">The point moves with its entity, and disappears at once when it is no longer reported.</param>
    public void TryAddPosition(Entity entity, Vector3 targetPosition, float radius, bool forceUpdate)
    {
        var point = Find(entity);
        bool isPlaced = point is not null && !forceUpdate;
        if (point is null)
        {
            point = new ShapePosition(entity, forceUpdate) { CurrentRadius = radius };
            _Points.Add(point);
        }

        if (!isPlaced)
        {
            point.CurrentPosition = targetPosition;
            point.TargetPosition = targetPosition;
        }

        point.Updated = true;
    }

    /// <summary>Ends a frame's reports. Each point is a place, and a share of the full radius.</summary>
    public void GetPositions(List<Vector4> positions)
    {
        positions.Clear();
        _Points.RemoveAll(static point => point.ShipShape && !point.Updated);
        foreach (var point in _Points)
        {
            if (!point.Updated && !point.RemoveProcess)
                BeginFading(point);
            point.Updated = false;
            positions.Add(new Vector4(point.CurrentPosition, point.CurrentRadius));
        }
    }

    public void Update(float deltaTime)
    {
        float share = Maths.Clamp01(damping * deltaTime);
        foreach (var point in _Points)
        {
            point.CurrentPosition = Vector3.Lerp(point.CurrentPosition, point.TargetPosition, share);
            point.CurrentRadius = Maths.Lerp(point.CurrentRadius, point.RemoveProcess ? 0 : 1, point.UseRadiusData ? share : share / 2);
        }
        _Points.RemoveAll(static point => point.HasVanished);
    }

    ShapePosition? Find(Entity entity)
    {
        foreach (var point in _Points)
        {
            if (point.Entity == entity)
                return point;
        }
        return null;
    }

    void BeginFading(ShapePosition point)
    {
        var place = point.CurrentPosition;
        var nearest = _Points.Where(other => other != point).MinBy(other => Vector3.DistanceSquared(other.CurrentPosition, place));
        point.RemoveProcess = true;
        point.UseRadiusData = nearest is null;
        point.TargetPosition = nearest?.CurrentPosition ?? place;
    }

    sealed class ShapePosition(Entity entity, bool shipShape)
    {
        public Vector3 CurrentPosition, TargetPosition;
        public float CurrentRadius;

        /// <summary>Whether it has been reported in this frame, is fading, and fades only by shrinking.</summary>
        public bool Updated, RemoveProcess, UseRadiusData;

        public Entity Entity => entity;
        public bool ShipShape => shipShape;

        public bool HasVanished =>
            RemoveProcess && (UseRadiusData ? CurrentRadius : Vector3.Distance(CurrentPosition, TargetPosition)) < Vanished;
    }
}
