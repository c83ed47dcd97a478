namespace Quill.Devices;

/// <summary>Describes the device.</summary>
[NotBuilt]
public sealed class DeviceInfoService;
