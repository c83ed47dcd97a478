using Zeph.Hosting;

namespace Zeph.Tutorials;

/// <summary>Fills the match with the tutorial's players and ships.</summary>
[NotBuilt]
public sealed class FirstTutorialShipGenerator : NotBuiltTask;
