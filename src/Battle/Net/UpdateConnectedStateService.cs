/*
 * Sends the room an UpdateConnectedMessage from a timer that runs between Load and Unload.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Services;
using Quill.Timing;

namespace Zeph.Net;

/// <summary>The heartbeat: a room treats a few seconds of silence as leaving.</summary>
public sealed class UpdateConnectedStateService : ILoadableService, IUnloadableService
{
    const int SendRateMs = 1000;

    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    object? _Timer;

    /// <summary>
    /// With a due time of 0 the first beat does not wait out the 1000 ms interval.
    /// </summary>
    public void Load() => _Timer = _TimerProvider.CreateTimer(SendHeartbeat, SendRateMs, dueTimeMs: 0);

    public void Unload() => _TimerProvider.StopTimer(ref _Timer);

    /// <summary>
    /// The short id is read anew at each beat, so a value that changes after Load is still sent
    /// correctly.
    /// </summary>
    void SendHeartbeat() =>
        _MessageSender.SendMessage(new UpdateConnectedMessage { ShortPlayerId = _PlayerIdsService.LocalShortPlayerId }, reliable: true);
}
