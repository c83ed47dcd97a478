namespace Zeph.Hangar;

/// <summary>Camera modes of the menu screens.</summary>
[NotBuilt]
public sealed class MenuCameraService;
