using System.Collections.Concurrent;

namespace Vantor.Interface;

/// <summary>The icons' outlines by name, as SVG path data on a grid of 24.</summary>
[ContentKind]
public sealed class IconSheet
{
    public required Dictionary<string, string> Paths { get; init; }
}

/// <summary>The game's icons, from <c>content/Interface/Icons.json</c>.</summary>
public static class Icons
{
    const string SheetPath = "Interface/Icons";
    const string StandIn = "help";

    static readonly ConcurrentDictionary<string, Outline?> _Parsed = new();

    public static IEnumerable<string> Names => Sheet.Paths.Keys;

    static IconSheet Sheet => field ??= ContentFiles.Shipped.Read<IconSheet>(SheetPath);

    public static bool Has(string name) => Sheet.Paths.ContainsKey(name);

    /// <summary>An unknown name is logged once and shown as a question mark.</summary>
    public static Outline Get(string name)
    {
        if (Find(name) is { } outline)
            return outline;

        Log.Once(LogLevel.Warning, $"{ContentFiles.DisplayPath(SheetPath + ContentFiles.DataEnding)}: no icon '{name}'");
        return Find(StandIn)!;
    }

    static Outline? Find(string name) => Has(name) ? _Parsed.GetOrAdd(name, static name => Outline.Parse(Sheet.Paths[name])) : null;
}
