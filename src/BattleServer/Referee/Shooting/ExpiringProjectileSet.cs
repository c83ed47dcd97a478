namespace Quill.Referee.Shooting;

/// <summary>A set of projectile ids that expire, because a muzzle reuses its ids after 2047 shots.</summary>
public sealed class ExpiringProjectileSet
{
    /// <summary>Longer than any flight.</summary>
    public const int LifetimeMs = 60_000;

    const int SweepIntervalMs = 10_000;
    const int MaxPerPlayer = 8192;

    /// <summary>
    /// When each id was added. Every player has a separate table, so that one who floods the room loses only their own ids.
    /// </summary>
    readonly Dictionary<uint, int>?[] _ByPlayer = new Dictionary<uint, int>?[GameEntityIdExtension.MaxPlayers];
    int? _SweptAt;

    public bool Contains(uint projectileId) => TimesOf(projectileId).TryGetValue(projectileId, out int time) && Age(time) <= LifetimeMs;

    public void Add(uint projectileId)
    {
        if (_SweptAt is not { } sweptAt || Age(sweptAt) >= SweepIntervalMs)
            Sweep();

        var times = TimesOf(projectileId);
        if (times.Count == MaxPerPlayer)
            times.Clear();
        times[projectileId] = Clock.Current.TickCount;
    }

    public void Remove(uint projectileId) => TimesOf(projectileId).Remove(projectileId);

    public void RemoveOfPawn(uint pawnId) => RemoveWhere(TimesOf(pawnId), (id, _) => id.GetPawnId() == pawnId);

    public void RemoveOfPlayer(byte shortPlayerId) => _ByPlayer[shortPlayerId]?.Clear();

    static int Age(int time) => Maths.TicksBetween(time, Clock.Current.TickCount);

    static void RemoveWhere(Dictionary<uint, int> times, Func<uint, int, bool> which)
    {
        foreach (var (id, time) in times)
        {
            if (which(id, time))
                times.Remove(id);
        }
    }

    void Sweep()
    {
        _SweptAt = Clock.Current.TickCount;
        foreach (var times in _ByPlayer)
        {
            if (times is not null)
                RemoveWhere(times, static (_, time) => Age(time) > LifetimeMs);
        }
    }

    Dictionary<uint, int> TimesOf(uint gameId) => _ByPlayer[gameId.GetShortPlayerId()] ??= [];
}
