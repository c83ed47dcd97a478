using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Logs in and registers the player's profile.</summary>
[NotBuilt]
public sealed class Login : NotBuiltTask;
