/*
 * Gives clients the server's time and the room's age. Initialize stores the tick count from which
 * room time is counted, so it must run before the handler answers a request; until then the start
 * reads as 0. With a start of 5000 and a tick count of 12000, the answer's room time is 7000.
 */
namespace Quill.Room;

/// <summary>Remembers when the room was created, which is the start of room time.</summary>
public sealed class TimeSynchronizationService : IService
{
    public int RoomCreationTimestamp { get; private set; }

    public void Initialize() => RoomCreationTimestamp = Clock.Current.TickCount;
}

sealed class FetchTimestampMessageHandler : MessageHandler<FetchTimestamp>
{
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;

    public override void MessageReceived(FetchTimestamp message, MessageHeader header)
    {
        var clock = Clock.Current;
        var answer = new UpdateServerTimestamp
        {
            ServerTimestamp = clock.TickCount,
            ServerFileTimeUTC = clock.UtcNow.ToFileTimeUtc(),
            RoomTimestamp = Maths.TicksBetween(_TimeSynchronizationService.RoomCreationTimestamp, clock.TickCount),
        };
        _MessageBroadcaster.BroadcastMessage(answer, [header.ActorNr], reliable: false, channelId: 0);
    }
}
