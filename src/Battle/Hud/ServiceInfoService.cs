namespace Zeph.Hud;

/// <summary>Version text Loading/Version and the application version.</summary>
[NotBuilt]
public sealed class ServiceInfoService;
