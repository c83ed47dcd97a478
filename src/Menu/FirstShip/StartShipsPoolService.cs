namespace Zeph.FirstShip;

/// <summary>The pool of candidate first ships.</summary>
[NotBuilt]
public sealed class StartShipsPoolService;
