/*
 * Creates one PhotonVantorClient and registers it as the battle's game server and message sender,
 * so that these roles share one connection.
 */
using Quill.Messaging;
using Quill.Net;
using Quill.Online.Rooms;
using Quill.Tasks;
using VantorDI;

namespace Zeph.Net;

/// <summary>Makes a host of rooms on the network this battle's server.</summary>
public sealed class InitializePhotonServer : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        var client = new PhotonVantorClient();
        // The client is made with new, so Inject has to fill its dependencies; it comes last
        // because the client needs the preprocessor registered first.
        _Container
            .RegisterSingleton<ClientMessagePreprocessor>()
            .RegisterInstance(client)
            .RegisterInstance<INetworkMessageSender<ClientMessageParameters>>(client)
            .RegisterInstance<IMessageSender>(client)
            .RegisterInstance<IGameServer>(client)
            .Inject(client);
    }
}
