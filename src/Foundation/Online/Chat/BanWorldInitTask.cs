using Zeph.Hosting;

namespace Zeph.Online.Chat;

/// <summary>Registers the word filter.</summary>
[NotBuilt]
public sealed class BanWorldInitTask : NotBuiltTask;
