using Quill.Extensions;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using VantorDI;

namespace Zeph.Net;

/// <summary>The room's clock: asked for whenever the room is entered, then carried on with the device's milliseconds.</summary>
public sealed class TimeSynchronizationService
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    int? _ServerTimestamp;
    int? _RoomTimestamp;
    int _TickCountOnTimestampSync;
    DateTime _TimeBeforeFetch;

    public event Action? OnTimeSynchronized;

    public bool TimeSynchronized => _ServerTimestamp.HasValue;
    public int CurrentServerTimestamp => Now(_ServerTimestamp);
    public int CurrentRoomTimestamp => Now(_RoomTimestamp);

    public void SynchronizeTime()
    {
        _TimeBeforeFetch = Clock.Current.UtcNow;

        // Sent reliably: a lost request would be repeated only after a second, and all that time could count as lag.
        _MessageSender.SendMessage(new FetchTimestamp(), reliable: true);
    }

    /// <summary>For a room that runs on this very clock, whose time needs no estimate.</summary>
    public void ShareClock(int roomCreationTimestamp)
    {
        _ServerTimestamp = _TickCountOnTimestampSync = Clock.Current.TickCount;
        _RoomTimestamp = Maths.TicksBetween(roomCreationTimestamp, Clock.Current.TickCount);
        OnTimeSynchronized?.Invoke();
    }

    /// <summary>
    /// Handles the room's response. Its date is trusted only if it lies between request and response; otherwise all that time counts as
    /// lag. After a lost connection the clock is set only if it is slow, as when the device's milliseconds stood still while it slept.
    /// </summary>
    public void OnServerTimestampUpdate(int serverTimestamp, DateTime serverTime, int roomTimestamp)
    {
        if (TimeSynchronized && Maths.TicksBetween(CurrentServerTimestamp, serverTimestamp) <= 0)
            return;

        var now = Clock.Current.UtcNow;
        var fallback = serverTime < _TimeBeforeFetch || serverTime > now;
        var lag = (int)(now - (fallback ? _TimeBeforeFetch : serverTime)).TotalMilliseconds;
        _ServerTimestamp = unchecked(serverTimestamp + lag);
        _RoomTimestamp = unchecked(roomTimestamp + lag);
        _TickCountOnTimestampSync = Clock.Current.TickCount;
        Log.Info($"time synchronization complete, lag is {lag} fallback {fallback}"
            + $"\ntime before fetch {_TimeBeforeFetch} server time {serverTime} current time{now}");
        OnTimeSynchronized?.Invoke();
    }

    int Now(int? atSynchronization) => atSynchronization is { } then
        ? unchecked(then + _TickCountOnTimestampSync.TimeStampsAbsIncrement(Clock.Current.TickCount))
        : throw new InvalidOperationException("The clock has not been synchronised with the room yet.");
}
