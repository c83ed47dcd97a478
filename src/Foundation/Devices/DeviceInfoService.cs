using Quill.Services;
using VantorDI;

namespace Quill.Devices;

/// <summary>The pixels that the game draws, and how many of them make an inch.</summary>
public sealed record ScreenInfoData(int Width, int Height, float DPI)
{
    /// <summary>What desktops take a screen for that they do not enlarge.</summary>
    const float PlainDensity = 96;

    public static ScreenInfoData Capture()
    {
        var app = App.Current;
        var (width, height) = app.Graphics.ScreenSize;
        return new ScreenInfoData(width, height, PlainDensity * (app.Window?.Enlargement ?? 1));
    }
}

public sealed record DeviceInfoData(ScreenInfoData Screen, bool IsTablet);

/// <summary>Registers what the screen was at the start. Whatever must follow the window asks the window.</summary>
public sealed class DeviceInfoService : ILoadableService
{
    [Dependency] readonly Container _Container = null!;

    public DeviceInfoData DeviceInfo { get; } = new(ScreenInfoData.Capture(), IsTablet: false);

    public void Load() => _Container.RegisterInstance(DeviceInfo);
}
