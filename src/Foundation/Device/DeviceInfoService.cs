namespace Quill.Device;

/// <summary>Describes the device.</summary>
[NotBuilt]
public sealed class DeviceInfoService;
