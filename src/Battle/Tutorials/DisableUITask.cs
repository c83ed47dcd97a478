using Zeph.Hosting;

namespace Zeph.Tutorials;

/// <summary>Disables the battle UI for the tutorial.</summary>
[NotBuilt]
public sealed class DisableUITask : NotBuiltTask;
