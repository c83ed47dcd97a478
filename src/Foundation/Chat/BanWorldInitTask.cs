using Zeph.Startup;

namespace Zeph.Chat;

/// <summary>Registers the word filter.</summary>
[NotBuilt]
public sealed class BanWorldInitTask : NotBuiltTask;
