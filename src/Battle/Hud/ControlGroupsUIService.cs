namespace Zeph.Hud;

/// <summary>Control groups.</summary>
[NotBuilt]
public sealed class ControlGroupsUIService;
