using Zeph.Hosting;

namespace Zeph.Bots;

/// <summary>Gives the bots of a match their ships.</summary>
[NotBuilt]
public sealed class BotGeneration : NotBuiltTask;
