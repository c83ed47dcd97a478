using TamberLib.Remote.Matchmaking;

namespace Quill.Matchmaking;

/// <summary>All searches of one matchmaker. Thread-safe.</summary>
/// <param name="gatherTime">How long the first player of a match waits for others.</param>
sealed class MatchBoard(TimeSpan gatherTime, TimeProvider time)
{
    /// <summary>A client gives up a search after twenty seconds.</summary>
    public const double MaxGatherSeconds = 15;

    static readonly TimeSpan _MastersTime = TimeSpan.FromSeconds(4);

    readonly Lock _Sync = new();
    readonly List<Gathering> _Gatherings = [];
    readonly Companions _Companions = new(time);

    /// <summary>For lines in the log, by user id.</summary>
    readonly RateLimits<string> _Misfits = new(perSecond: 1.0 / TimeSpan.SecondsPerHour, atOnce: 1, time);

    /// <summary>A player has one search at a time: a new one ends the old.</summary>
    public void Add(Seeker seeker)
    {
        lock (_Sync)
        {
            if (_Gatherings.SelectMany(each => each.Seekers).FirstOrDefault(other => other.UserId == seeker.UserId) is { } earlier)
                Drop(earlier, KickReason.Rebellion);

            var gathering = _Gatherings.Find(each => each.Suits(seeker.Request));
            if (gathering is null)
            {
                LogMisfit(seeker);
                gathering = new Gathering();
                _Gatherings.Add(gathering);
                SetDeadline(gathering, gatherTime, () => CloseUnlessFriendsAreMissing(gathering));
            }

            gathering.Add(seeker);
            bool isComplete = gathering.IsFull || (gathering.WaitsForFriends && !_Companions.AreMissingAmong(gathering.Seekers));
            if (isComplete || seeker.Request.BotOnly || seeker.Request.AllowImmediateSearch)
                Close(gathering);
        }
    }

    /// <summary>Only a master who was asked may answer, and only a yes keeps them in the match.</summary>
    public void Answer(Seeker seeker, ClientHostMatchAccepted answer)
    {
        lock (_Sync)
        {
            if (!answer.Acceptance || GatheringOf(seeker) is not { } gathering || !gathering.AwaitsAnswer(seeker, answer.MatchId))
            {
                Drop(seeker, KickReason.Rebellion);
                return;
            }

            gathering.SendOthersToRoom();
            _Companions.Note(gathering.Seekers);
            End(gathering);
        }
    }

    /// <summary>When a master leaves, the others get a new match whose master is the next of them.</summary>
    public void Drop(Seeker seeker, KickReason reason)
    {
        lock (_Sync)
        {
            if (GatheringOf(seeker) is not { } gathering)
                return;
            bool wasAsked = !gathering.IsOpen && gathering.Master == seeker;
            gathering.Remove(seeker);
            seeker.Kick(reason);
            if (gathering.Seekers.Count == 0)
                End(gathering);
            else if (wasAsked)
                Close(gathering);
        }
    }

    /// <summary>Tells the operator why friends who search at the same time each fight bots alone: their games do not say so.</summary>
    void LogMisfit(Seeker seeker)
    {
        if (_Gatherings.Find(each => each.WantsSame(seeker.Request)) is not { } missed || !_Misfits.TryTake(seeker.UserId))
            return;
        string difference = missed.HasVersionOf(seeker.Request) ? "maps, so both should restart" : "versions";
        Log.Warning($"{missed.Master.Name} and {seeker.Name} cannot meet in battle: their games have different {difference}.");
    }

    Gathering? GatheringOf(Seeker seeker) => _Gatherings.Find(each => each.Seekers.Contains(seeker));

    /// <summary>After a shared battle, some players read its result for longer than others.</summary>
    void CloseUnlessFriendsAreMissing(Gathering gathering)
    {
        var rest = TimeSpan.FromSeconds(MaxGatherSeconds) - gatherTime;
        gathering.WaitsForFriends = rest > TimeSpan.Zero && _Companions.AreMissingAmong(gathering.Seekers);
        if (gathering.WaitsForFriends)
            SetDeadline(gathering, rest, () => Close(gathering));
        else
            Close(gathering);
    }

    void Close(Gathering gathering)
    {
        // Random numbers belong to a thread, and those of all pool threads start with the same seed.
        SeededRandom.Shared = new SeededRandom(SeededRandom.NewSeed());
        SetDeadline(gathering, _MastersTime, () => GoWithoutAnswer(gathering));
        try
        {
            gathering.Close();
        }
        catch (Exception exception)
        {
            // A match is built from data sent by clients, and an exception on a timer's thread would end the whole process.
            Log.Once("Making a match", exception);
            foreach (var seeker in gathering.Seekers)
                seeker.Kick(KickReason.Unknown);
            End(gathering);
        }
    }

    /// <summary>
    /// On a poor connection it takes the master long to create the room. A match without the master would leave them alone in that room.
    /// </summary>
    void GoWithoutAnswer(Gathering gathering)
    {
        gathering.HaveOthersHostToo();
        _Companions.Note(gathering.Seekers);
        End(gathering);
    }

    void End(Gathering gathering)
    {
        _Gatherings.Remove(gathering);
        gathering.Deadline?.Dispose();
        gathering.Deadline = null;
        foreach (var seeker in gathering.Seekers)
            seeker.Dismiss();
    }

    void SetDeadline(Gathering gathering, TimeSpan delay, Action due)
    {
        ITimer? deadline = null;
        gathering.Deadline?.Dispose();
        deadline = time.CreateTimer(_ => Ring(), null, delay, Timeout.InfiniteTimeSpan);
        gathering.Deadline = deadline;

        void Ring()
        {
            // The callback of a stopped timer may already have started.
            lock (_Sync)
            {
                if (gathering.Deadline == deadline)
                    due();
            }
        }
    }
}
