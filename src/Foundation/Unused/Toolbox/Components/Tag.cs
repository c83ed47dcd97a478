using System.Runtime.CompilerServices;

namespace TamberLib.Toolbox.Components;

/// <summary>Makes its object findable in the <see cref="TagRegistry"/> by any number of freely chosen words.</summary>
[UnusedByGame]
public sealed class Tag : Component
{
    public string[] Tags { get; init; } = [];

    protected override void OnCreated() => TagRegistry.AddObject(this);

    protected override void OnDestroyed() => TagRegistry.RemoveObject(this);
}

/// <summary>The existing <see cref="Tag"/> components by their words, oldest first. Logs a warning if nothing is found.</summary>
[UnusedByGame]
public static class TagRegistry
{
    static readonly ConditionalWeakTable<App, Dictionary<string, List<Tag>>> _Registries = [];

    static Dictionary<string, List<Tag>> Registry => _Registries.GetOrCreateValue(App.Current);

    public static void AddObject(Tag tag)
    {
        foreach (var word in tag.Tags)
        {
            Registry.TryAdd(word, []);
            if (!Registry[word].Contains(tag))
                Registry[word].Add(tag);
        }
    }

    public static void RemoveObject(Tag tag)
    {
        foreach (var word in tag.Tags)
            Registry.GetValueOrDefault(word)?.Remove(tag);
    }

    /// <summary>Whether the tag belongs to a template's original instead of a scene.</summary>
    public static bool IsPrefab(Tag tag) => tag.Object.Scene is null;

    public static SceneObject? GetObjectByTag(string word) => Registry.GetValueOrDefault(word) is [var first, ..]
        ? first.Object
        : Missing<SceneObject>($"Object with custom tag: {word} not found");

    public static T? GetObjectByTag<T>(string word) where T : class =>
        Registry.ContainsKey(word) ? GetObjectByTag(word)?.Get<T>() : Missing<T>("Can't find object with custom tag = " + word);

    public static IReadOnlyList<Tag>? GetObjectsByTag(string word) =>
        Registry.GetValueOrDefault(word) ?? Missing<List<Tag>>($"Objects with custom tag: {word} not found");

    static T? Missing<T>(string warning) where T : class
    {
        Log.Warning(warning);
        return null;
    }
}
