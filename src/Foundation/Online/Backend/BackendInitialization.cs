using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Registers the request queue and the command processor.</summary>
[NotBuilt]
public sealed class BackendInitialization : NotBuiltTask;
