using Vantor.Drawing.Outdoors;

namespace Zeph.Rendering.Weather;

/// <summary>A weather by the name under which maps, matches and holidays list it: "weather_" and its file in <c>content/Weather</c>.</summary>
public sealed record EnvironmentSettingsData(string Environment)
{
    const string Prefix = "weather_", Folder = "Weather/";

    public static IEnumerable<string> AllMoods => ContentFiles.Shipped.List(Folder).Select(path => path[Folder.Length..]);

    /// <summary>The weather's file in the content.</summary>
    public string Path => Folder + Name;

    public string Name => Environment.StartsWith(Prefix, StringComparison.Ordinal) ? Environment[Prefix.Length..] : Environment;

    public Mood Load() => Mood.Load(Name);

    /// <summary>Finds the weather for a player's word, such as "dusk", or "noon" for a clear day.</summary>
    public static EnvironmentSettingsData? Find(string? mood)
    {
        string wanted = "noon".Equals(mood, StringComparison.OrdinalIgnoreCase) ? "clear" : mood ?? "";
        return AllMoods.FirstOrDefault(each => each.Equals(wanted, StringComparison.OrdinalIgnoreCase)) is { } found
            ? new EnvironmentSettingsData(Prefix + found)
            : null;
    }
}
