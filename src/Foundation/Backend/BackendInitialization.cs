using Zeph.Startup;

namespace Zeph.Backend;

/// <summary>Registers the request queue and the command processor.</summary>
[NotBuilt]
public sealed class BackendInitialization : NotBuiltTask;
