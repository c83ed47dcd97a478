namespace Zeph.Hud;

/// <summary>Observer targets.</summary>
[NotBuilt]
public sealed class ObserverDataProviderService;
