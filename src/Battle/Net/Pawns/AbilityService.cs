namespace Zeph.Net.Pawns;

/// <summary>Ability stats and data.</summary>
[NotBuilt]
public sealed class AbilityService;
