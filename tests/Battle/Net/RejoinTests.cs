/*
 * Tests how the client's clock follows the server's across broken connections and sleep. The test
 * itself is the message sender and counts the questions for the time, while HearTheTime passes the
 * room's answers to the real message handlers. The container must hold every service before the
 * handlers and the clock are injected.
 */
using Quill.Messaging;
using Quill.Net;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using VantorDI;
using Zeph.Net;

namespace Zeph.Tests.Net;

public sealed class RejoinTests : IMessageSender
{
    readonly MessageHandlerProcessor _Room = new();
    int _Questions;

    void IMessageSender.SendMessage<T>(T message, bool reliable) => _Questions += message is FetchTimestamp ? 1 : 0;

    [Fact]
    public void A_broken_line_does_not_count_as_lag_and_a_clock_that_stood_still_in_the_computers_sleep_is_set()
    {
        using var app = new App();
        var time = new TimeSynchronizationService();
        var container = new Container();
        container
            .RegisterInstance(container)
            .RegisterInstance(time)
            .RegisterInstance(new ClientMessagePreprocessor())
            .RegisterInstance(ClientMessageHandlers.Table)
            .RegisterInstance<IGameServer>(new PhotonVantorClient())
            .RegisterInstance<IMessageSender>(this);
        container.Inject(_Room);
        container.Inject(time);
        time.SynchronizeTime();
        // Six seconds pass without an answer. Counted as travel time, they would push the clock
        // beyond the 60000 that it is told.
        App.Current.RunFor(6);
        HearTheTime(60_000);
        Assert.Equal((4, 60_000), (_Questions, time.CurrentServerTimestamp));

        App.Current.RunFor(5);
        // The own clock has reached 65000, and an answer 100 ms behind it does not turn it back.
        HearTheTime(64_900);
        Assert.Equal((7, 65_000), (_Questions, time.CurrentServerTimestamp));

        // An answer 30 seconds ahead is too far off for lag, so the clock is set to it.
        HearTheTime(95_000);
        Assert.Equal((10, 95_000), (_Questions, time.CurrentServerTimestamp));
    }

    /// <summary>Answers like the room, which the client asks for the time after each return.</summary>
    void HearTheTime(int timestamp)
    {
        Hear(new UpdateClientCommandId());
        for (int answer = 0; answer < TimeSynchronizationService.Questions; answer++)
            Hear(new UpdateServerTimestamp { ServerTimestamp = timestamp });
    }

    void Hear(object message) => _Room.ProcessMessage(message.GetType(), message, header: default);
}
