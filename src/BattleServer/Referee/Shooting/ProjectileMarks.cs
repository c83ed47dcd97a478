namespace Quill.Referee.Shooting;

/// <summary>A set of projectile ids that forgets: a muzzle uses its ids again after 2047 shots.</summary>
sealed class ProjectileMarks
{
    /// <summary>Longer than any flight.</summary>
    public const int LifetimeMs = 60_000;

    const int MaxPerPlayer = 8192;

    // Kept apart, so that a player who floods the room pushes out only marks of their own.
    readonly PlayerMarks?[] _ByPlayer = new PlayerMarks?[GameEntityIdExtension.MaxPlayers];

    public bool Contains(uint projectileId) => MarksOf(projectileId).MarkedAt.TryGetValue(projectileId, out int time) && !IsStale(time);

    public void Add(uint projectileId)
    {
        var (markedAt, order) = MarksOf(projectileId);
        while (order.TryPeek(out var oldest) && (order.Count == MaxPerPlayer || IsStale(oldest.Time)))
        {
            order.Dequeue();
            if (markedAt.TryGetValue(oldest.Id, out int time) && time == oldest.Time)
                markedAt.Remove(oldest.Id);
        }

        int now = Clock.Current.TickCount;
        markedAt[projectileId] = now;
        order.Enqueue((projectileId, now));
    }

    public void Remove(uint projectileId) => MarksOf(projectileId).MarkedAt.Remove(projectileId);

    public void RemoveOfPawn(uint pawnId)
    {
        var (markedAt, order) = MarksOf(pawnId);
        foreach (var (id, _) in order)
        {
            if (id.GetPawnId() == pawnId)
                markedAt.Remove(id);
        }
    }

    static bool IsStale(int time) => Maths.TicksBetween(time, Clock.Current.TickCount) > LifetimeMs;

    PlayerMarks MarksOf(uint gameId) => _ByPlayer[gameId.GetShortPlayerId()] ??= new PlayerMarks([], []);

    sealed record PlayerMarks(Dictionary<uint, int> MarkedAt, Queue<(uint Id, int Time)> Order);
}
