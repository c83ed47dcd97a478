using Zeph.Hosting;

namespace Zeph.Net;

/// <summary>Registers the battle's configuration as the room has it.</summary>
[NotBuilt]
public sealed class RegisterGameServerConfigs : NotBuiltTask;
