namespace Zeph.Core;

/// <summary>Names the entity templates that the menu needs.</summary>
[NotBuilt]
public sealed class MenuResourceFilter;
