namespace Zeph.Net.Pawns;

/// <summary>Hands control to another unit.</summary>
[NotBuilt]
public sealed class ChangeControlService;
