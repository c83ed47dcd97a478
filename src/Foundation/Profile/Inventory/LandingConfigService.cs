namespace Zeph.Profile.Inventory;

/// <summary>The landing units of the player's ships.</summary>
[NotBuilt]
public sealed class LandingConfigService;
