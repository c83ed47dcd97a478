namespace Zeph.Contexts;

/// <summary>A weather that can be asked for in place of a map's own.</summary>
/// <param name="Mood">Its file in <c>content/Weather</c>.</param>
public sealed record SailWeather(string Name, string Mood)
{
    public static System.Collections.Immutable.ImmutableArray<SailWeather> All { get; } =
        [new("Noon", "clear"), new("Dusk", "dusk"), new("Storm", "storm")];

    public static SailWeather? Find(string? name) =>
        All.FirstOrDefault(weather => weather.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
}
