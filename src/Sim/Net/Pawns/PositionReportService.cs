using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Services;
using Quill.Timing;
using Zeph.Online.Rooms;

namespace Zeph.Net.Pawns;

/// <summary>
/// Reports to the room where this client's pawns are. Movement does not pass through the room, so without this a battle that everybody has
/// left would start from its first positions for players who return.
/// </summary>
public sealed class PositionReportService : ILoadableService, IUnloadableService
{
    const int ReportEveryMs = 1000;

    static readonly Query _Pawns = Query.All<PawnTypeData, LocalTag, GameEntityId, TransformData>().None<DeadTag>();

    [Dependency] readonly World _World = null!;
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;

    object? _Timer;

    public void Load() => _Timer = _TimerProvider.CreateTimer(Report, ReportEveryMs, dueTimeMs: 0);

    public void Unload() => _TimerProvider.StopTimer(ref _Timer);

    void Report()
    {
        if (_World.IsDisposed)
            return;
        foreach (var pawn in _World.Each(_Pawns))
        {
            var pose = _World.Get<TransformData>(pawn);
            var message = new UpdatePositionMessage
            {
                GameId = _World.Get<GameEntityId>(pawn).Id,
                Position = pose.Position,
                Rotation = pose.Forward.WithY(0).EncodeNormalizedVector(_SphereDistributionConfig),
            };
            _MessageSender.SendMessage(message, reliable: false);
        }
    }
}
