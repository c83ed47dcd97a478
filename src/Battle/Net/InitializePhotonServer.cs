using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Registers the client of the room service.</summary>
[NotBuilt]
public sealed class InitializePhotonServer : NotBuiltTask;
