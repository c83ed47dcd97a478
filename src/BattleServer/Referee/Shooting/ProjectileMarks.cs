namespace Quill.Referee.Shooting;

/// <summary>A set of projectile ids that expire, because a muzzle reuses its ids after 2047 shots.</summary>
public sealed class ProjectileMarks
{
    /// <summary>Longer than any flight.</summary>
    public const int LifetimeMs = 60_000;

    const int SweepIntervalMs = 10_000;
    const int MaxPerPlayer = 8192;

    // When each id was marked. Stored per player, so that a player who floods the room loses only their own marks.
    readonly Dictionary<uint, int>?[] _ByPlayer = new Dictionary<uint, int>?[GameEntityIdExtension.MaxPlayers];
    int? _SweptAt;

    public bool Contains(uint projectileId) => MarksOf(projectileId).TryGetValue(projectileId, out int time) && Age(time) <= LifetimeMs;

    public void Add(uint projectileId)
    {
        if (_SweptAt is not { } sweptAt || Age(sweptAt) >= SweepIntervalMs)
            Sweep();

        var marks = MarksOf(projectileId);
        if (marks.Count == MaxPerPlayer)
            marks.Clear();
        marks[projectileId] = Clock.Current.TickCount;
    }

    public void Remove(uint projectileId) => MarksOf(projectileId).Remove(projectileId);

    public void RemoveOfPawn(uint pawnId) => RemoveWhere(MarksOf(pawnId), (id, _) => id.GetPawnId() == pawnId);

    public void RemoveOfPlayer(byte shortPlayerId) => _ByPlayer[shortPlayerId]?.Clear();

    static int Age(int time) => Maths.TicksBetween(time, Clock.Current.TickCount);

    static void RemoveWhere(Dictionary<uint, int> marks, Func<uint, int, bool> which)
    {
        foreach (var (id, time) in marks)
        {
            if (which(id, time))
                marks.Remove(id);
        }
    }

    void Sweep()
    {
        _SweptAt = Clock.Current.TickCount;
        foreach (var marks in _ByPlayer)
        {
            if (marks is not null)
                RemoveWhere(marks, static (_, time) => Age(time) > LifetimeMs);
        }
    }

    Dictionary<uint, int> MarksOf(uint gameId) => _ByPlayer[gameId.GetShortPlayerId()] ??= [];
}
