namespace Zeph.Tutorials;

/// <summary>Soft tutorial queue.</summary>
[NotBuilt]
public sealed class SoftTutorialService;
