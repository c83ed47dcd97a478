namespace Zeph.Core;

/// <summary>Names the entity templates that the first-ship scene needs.</summary>
[NotBuilt]
public sealed class StartShipResourceFilter;
