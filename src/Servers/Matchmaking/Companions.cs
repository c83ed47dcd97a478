namespace Quill.Matchmaking;

/// <summary>Remembers who has shared a match, since friends want to share the next one too.</summary>
sealed class Companions(TimeProvider time)
{
    /// <summary>Longer than any battle. Players who have not come by then have stopped playing.</summary>
    static readonly TimeSpan _Memory = TimeSpan.FromMinutes(25);

    /// <summary>By user id: the players of their last match, and when it began.</summary>
    readonly Dictionary<string, (HashSet<string> Players, long Began)> _LastMatches = [];

    public void Note(IReadOnlyList<Seeker> seekers)
    {
        foreach (string player in _LastMatches.Keys.Where(player => !IsFresh(player)).ToList())
            _LastMatches.Remove(player);

        var match = (seekers.Select(seeker => seeker.UserId).ToHashSet(), time.GetTimestamp());
        foreach (var seeker in seekers)
            _LastMatches[seeker.UserId] = match;
    }

    /// <summary>
    /// Whether a player is missing who shared the last match of one of the seekers and has not started another one since.
    /// </summary>
    public bool AreMissingAmong(IReadOnlyList<Seeker> seekers)
    {
        var here = seekers.Select(seeker => seeker.UserId).ToHashSet();
        return here.Where(IsFresh).Any(player => _LastMatches[player].Players.Any(
            other => !here.Contains(other) && _LastMatches.GetValueOrDefault(other) == _LastMatches[player]));
    }

    bool IsFresh(string player) =>
        _LastMatches.TryGetValue(player, out var match) && time.GetElapsedTime(match.Began) < _Memory;
}
