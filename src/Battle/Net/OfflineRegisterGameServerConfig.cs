using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Registers the battle's configuration as this client has built it.</summary>
[NotBuilt]
public sealed class OfflineRegisterGameServerConfig : NotBuiltTask;
