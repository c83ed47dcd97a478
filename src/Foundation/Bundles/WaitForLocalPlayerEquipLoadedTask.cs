using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Waits for the bundles of the player's ship and equipment.</summary>
[NotBuilt]
public sealed class WaitForLocalPlayerEquipLoadedTask : NotBuiltTask;
