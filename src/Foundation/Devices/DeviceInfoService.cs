using Quill.Services;

namespace Quill.Devices;

/// <summary>The pixels that the game draws, and how many of them make an inch.</summary>
public sealed record ScreenInfoData(int Width, int Height, float DPI)
{
    /// <summary>The density that desktops assume for a screen without scaling.</summary>
    const float PlainDensity = 96;

    public static ScreenInfoData Capture()
    {
        var app = App.Current;
        var (width, height) = app.Graphics.ScreenSize;
        return new ScreenInfoData(width, height, PlainDensity * (app.Window?.DisplayScale ?? 1));
    }
}

public sealed record DeviceInfoData(ScreenInfoData Screen, bool IsTablet);

/// <summary>Registers the size of the screen at the start. Code that must follow the window uses the window's size.</summary>
public sealed class DeviceInfoService : ILoadableService
{
    [Dependency] readonly Container _Container = null!;

    public DeviceInfoData DeviceInfo { get; } = new(ScreenInfoData.Capture(), IsTablet: false);

    public void Load() => _Container.RegisterInstance(DeviceInfo);
}
