/*
 * Feeds messages about other players' actions to the room's message processor while its container
 * holds no world. The theory runs once for each message in News and builds a fresh container for
 * it. There is no assertion, because the test passes when ProcessMessage returns without an
 * exception.
 */
using Quill.Messaging;
using Quill.Protocol.Messages;
using Quill.Signals;
using Quill.Toolbox;
using VantorDI;
using Zeph.Net.Shooting;
using Zeph.Online.Rooms;

namespace Zeph.Tests.Net;

/// <summary>Players who join late or come back receive the room's messages while the battle is still loading.</summary>
public sealed class EarlyMessageTests
{
    public static readonly TheoryData<object> News =
    [
        new AbilityActivateMessageResponse { Data = new AbilityActivationData { AbilityGameId = 1 } },
        new ShootMessageResponse { Data = new ShootData { ProjectileId = 1 } },
        new HitMessageResponse { Data = new HitMessageData { ProjectileId = 1, HitDamages = [] } },
        new LaunchKamikazeMessageResponse { Data = new LaunchKamikazeMessageData { KamikazeId = 1 } },
        new SuccessfulKamikazeResponseMessage { KamikazeId = 1 },
    ];

    [Theory, MemberData(nameof(News))]
    public void The_actions_of_others_are_ignored_until_there_is_a_world(object message)
    {
        using var app = new App();
        var container = new Container();
        container.ReportToLog();
        // The container registers itself as well, so that it can be injected. No world is among
        // the instances, which is the condition under test.
        container
            .RegisterInstance(container)
            .RegisterInstance(new SignalBus())
            .RegisterInstance(new SceneObject("Events").Add<VantorEventProvider>())
            .RegisterInstance(SphereDistributionGenerator.Generate())
            .RegisterInstance(new MessageHandlerTable(typeof(ShootService).Assembly.GetTypes()));
        var room = new MessageHandlerProcessor();
        container.Inject(room);

        // The runtime type selects the handler, since the parameter is declared as a plain object.
        room.ProcessMessage(message.GetType(), message, header: default);
    }
}
