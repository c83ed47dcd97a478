using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Leaves the game server.</summary>
[NotBuilt]
public sealed class ServerDisconnectTask : NotBuiltTask;
