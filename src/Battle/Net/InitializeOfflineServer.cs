using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Registers the room that runs in this process.</summary>
[NotBuilt]
public sealed class InitializeOfflineServer : NotBuiltTask;
