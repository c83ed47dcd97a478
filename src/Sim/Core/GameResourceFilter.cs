namespace Zeph.Core;

/// <summary>Names the entity templates that a battle needs.</summary>
[NotBuilt]
public sealed class GameResourceFilter;
