namespace Vantor.Controls;

/// <summary>The makes of gamepads whose buttons have different labels.</summary>
public enum GamepadMake { Xbox, PlayStation }

static class GamepadMakes
{
    /// <summary>What a PlayStation's gamepads call themselves over Bluetooth, with nothing before it.</summary>
    const string Unbranded = "Wireless Controller";

    static readonly string[] _PlayStationWords = ["PlayStation", "DualShock", "DualSense", "Sony", "PS3", "PS4", "PS5"];

    /// <param name="name">The device's own. Unknown ones mostly follow the Xbox.</param>
    public static GamepadMake Of(string name) =>
        name == Unbranded || Array.Exists(_PlayStationWords, word => name.Contains(word, StringComparison.OrdinalIgnoreCase))
            ? GamepadMake.PlayStation
            : GamepadMake.Xbox;
}
