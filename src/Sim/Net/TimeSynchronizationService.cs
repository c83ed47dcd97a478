using Quill.Extensions;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;

namespace Zeph.Net;

/// <summary>
/// The room's clock: asked for whenever the room is entered, then carried on with the device's milliseconds. Since a lost packet delays its
/// answer, and the delay could count as lag, the room is asked several times and the quickest answer counts.
/// </summary>
public sealed class TimeSynchronizationService
{
    public const int Questions = 3;

    [Dependency] readonly IMessageSender _MessageSender = null!;

    int? _ServerTimestamp;
    int? _RoomTimestamp;
    int _TickCountOnTimestampSync;
    DateTime _TimeBeforeFetch;
    int _QuestionsLeft;
    Answer? _Quickest;

    public event Action? OnTimeSynchronized;

    public bool TimeSynchronized => _ServerTimestamp.HasValue;
    public int CurrentServerTimestamp => Now(_ServerTimestamp);
    public int CurrentRoomTimestamp => Now(_RoomTimestamp);

    public void SynchronizeTime()
    {
        _QuestionsLeft = Questions;
        _Quickest = null;
        Ask();
    }

    /// <summary>Sets the time of a room that runs on the game's own clock, so that nothing has to be estimated.</summary>
    public void ShareClock(int roomCreationTimestamp)
    {
        int now = Clock.Current.TickCount;
        _ServerTimestamp = now;
        _RoomTimestamp = Maths.TicksBetween(roomCreationTimestamp, now);
        _TickCountOnTimestampSync = now;
        OnTimeSynchronized?.Invoke();
    }

    /// <summary>
    /// Handles the room's response. After a lost connection the clock is set only if it is slow, as when the device's milliseconds stood
    /// still while it slept.
    /// </summary>
    public void OnServerTimestampUpdate(int serverTimestamp, DateTime serverTime, int roomTimestamp)
    {
        if (_QuestionsLeft == 0)
            return;

        var clock = Clock.Current;
        var answer = new Answer(serverTimestamp, serverTime, roomTimestamp, _TimeBeforeFetch, clock.UtcNow, clock.TickCount);
        bool isNews = !TimeSynchronized || Maths.TicksBetween(CurrentServerTimestamp, serverTimestamp) > 0;
        if (isNews && (_Quickest is null || answer.Wait < _Quickest.Wait))
            _Quickest = answer;

        _QuestionsLeft--;
        if (_QuestionsLeft > 0)
            Ask();
        else if (_Quickest is not null)
            SetTo(_Quickest);
    }

    void Ask()
    {
        _TimeBeforeFetch = Clock.Current.UtcNow;

        // Sent reliably: a lost request would be repeated only after a second.
        _MessageSender.SendMessage(new FetchTimestamp(), reliable: true);
    }

    /// <summary>The answer's date is trusted only if it lies between request and response; otherwise all that time counts as lag.</summary>
    void SetTo(Answer answer)
    {
        bool fallback = answer.ServerTime < answer.Asked || answer.ServerTime > answer.Received;
        int lag = (int)(answer.Received - (fallback ? answer.Asked : answer.ServerTime)).TotalMilliseconds;
        _ServerTimestamp = unchecked(answer.ServerTimestamp + lag);
        _RoomTimestamp = unchecked(answer.RoomTimestamp + lag);
        _TickCountOnTimestampSync = answer.TickCount;
        Log.Info($"time synchronization complete, lag is {lag} fallback {fallback}"
            + $"\ntime before fetch {answer.Asked} server time {answer.ServerTime} current time{answer.Received}");
        OnTimeSynchronized?.Invoke();
    }

    int Now(int? atSynchronization) => atSynchronization is { } then
        ? unchecked(then + _TickCountOnTimestampSync.TimeStampsAbsIncrement(Clock.Current.TickCount))
        : throw new InvalidOperationException("The clock has not been synchronised with the room yet.");

    /// <param name="TickCount">The device's, when the answer was received.</param>
    sealed record Answer(int ServerTimestamp, DateTime ServerTime, int RoomTimestamp, DateTime Asked, DateTime Received, int TickCount)
    {
        public TimeSpan Wait => Received - Asked;
    }
}
