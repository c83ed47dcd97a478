namespace Zeph.Lifecycle;

/// <summary>Knows the main pawn of every player.</summary>
[NotBuilt]
public sealed class MainPawnService;
