namespace Zeph.Devices;

/// <summary>Haptic presets.</summary>
[NotBuilt]
public sealed class HapticService;
