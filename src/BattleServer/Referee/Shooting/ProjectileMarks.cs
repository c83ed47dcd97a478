namespace Quill.Referee.Shooting;

/// <summary>A set of projectile ids that forgets: a muzzle uses its ids again after 2047 shots.</summary>
sealed class ProjectileMarks
{
    /// <summary>Longer than any flight.</summary>
    public const int LifetimeMs = 60_000;

    // For each player apart, so that one who floods the room pushes out only marks of their own.
    const int MaxPerPlayer = 8192;

    readonly Dictionary<uint, int> _MarkedAt = [];
    readonly Dictionary<byte, Queue<(uint Id, int Time)>> _OrderByPlayer = [];

    public bool Contains(uint projectileId) => _MarkedAt.TryGetValue(projectileId, out int time) && !IsStale(time);

    public void Add(uint projectileId)
    {
        byte player = projectileId.GetShortPlayerId();
        if (!_OrderByPlayer.TryGetValue(player, out var order))
            _OrderByPlayer[player] = order = [];

        while (order.TryPeek(out var oldest) && (order.Count == MaxPerPlayer || IsStale(oldest.Time)))
        {
            order.Dequeue();
            if (_MarkedAt.TryGetValue(oldest.Id, out int time) && time == oldest.Time)
                _MarkedAt.Remove(oldest.Id);
        }

        int now = Clock.Current.TickCount;
        _MarkedAt[projectileId] = now;
        order.Enqueue((projectileId, now));
    }

    public void Remove(uint projectileId) => _MarkedAt.Remove(projectileId);

    public void RemoveOfPawn(uint pawnId)
    {
        if (!_OrderByPlayer.TryGetValue(pawnId.GetShortPlayerId(), out var order))
            return;

        foreach (var (id, _) in order)
        {
            if (id.GetPawnId() == pawnId)
                _MarkedAt.Remove(id);
        }
    }

    static bool IsStale(int time) => Maths.TicksBetween(time, Clock.Current.TickCount) > LifetimeMs;
}
