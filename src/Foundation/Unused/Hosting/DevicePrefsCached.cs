using System.Runtime.CompilerServices;

namespace TamberLib.Hosting;

/// <summary>Integer preferences that are looked up once. For a missing key, the default of the first read is kept.</summary>
[UnusedByGame]
public static class DevicePrefsCached
{
    static readonly ConditionalWeakTable<App, Dictionary<string, int>> _IntCaches = [];

    static Dictionary<string, int> Cache => _IntCaches.GetOrCreateValue(App.Current);

    public static void SetInt(string key, int value) => App.Current.Preferences.SetInt(key, Cache[key] = value);

    public static int GetInt(string key, int defaultValue = 0) =>
        Cache.TryGetValue(key, out var value) ? value : Cache[key] = App.Current.Preferences.GetInt(key, defaultValue);
}
