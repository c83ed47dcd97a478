namespace Zeph.Tutorials;

/// <summary>Lets the tutorial lock control changes.</summary>
[NotBuilt]
public sealed class LockChangeControlService;
