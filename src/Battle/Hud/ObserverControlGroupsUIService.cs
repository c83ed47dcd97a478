namespace Zeph.Hud;

/// <summary>Observer control groups.</summary>
[NotBuilt]
public sealed class ObserverControlGroupsUIService;
