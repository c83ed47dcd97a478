using Zeph.Startup;

namespace Zeph.Backend;

/// <summary>Logs in and registers the player's profile.</summary>
[NotBuilt]
public sealed class Login : NotBuiltTask;
