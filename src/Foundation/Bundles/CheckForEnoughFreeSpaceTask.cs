using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Ends the game with a warning when the disk cannot take the necessary bundles.</summary>
[NotBuilt]
public sealed class CheckForEnoughFreeSpaceTask : NotBuiltTask;
