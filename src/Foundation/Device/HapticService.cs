namespace Zeph.Device;

/// <summary>Haptic presets.</summary>
[NotBuilt]
public sealed class HapticService;
