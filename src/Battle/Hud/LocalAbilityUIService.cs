namespace Zeph.Hud;

/// <summary>Ability buttons.</summary>
[NotBuilt]
public sealed class LocalAbilityUIService;
