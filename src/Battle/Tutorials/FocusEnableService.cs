namespace Zeph.Tutorials;

/// <summary>Adds or removes a ship's focus-disable tag on signal.</summary>
[NotBuilt]
public sealed class FocusEnableService;
