/*
 * Finds the gallery's scenes by their attribute, lists them and opens one by name.
 */
using System.Reflection;

namespace Zeph.Gallery;

sealed record Exhibit(string Name, string Summary, Type Class)
{
    /// <summary>
    /// The object is built when the template is, not when the exhibit is listed.
    /// </summary>
    public void Open(App app) => app.Stage.Load(new Template(Name, () => new SceneObject(Name).Add(Class).Object));
}

/// <summary>All scenes of the gallery.</summary>
static class Catalogue
{
    /// <summary>
    /// Gathered once; a class with several marks gives several exhibits. Ordinal order doesn't
    /// depend on the culture.
    /// </summary>
    public static IReadOnlyList<Exhibit> All { get; } =
    [
        .. GameTypes.Implementing<Component>()
            .SelectMany(type => type.GetCustomAttributes<GallerySceneAttribute>()
                .Select(mark => new Exhibit(mark.Name, mark.Summary, type)))
            .OrderBy(exhibit => exhibit.Name, StringComparer.Ordinal),
    ];

    public static string Listing => string.Join('\n', All.Select(exhibit => $"  {exhibit.Name,-18} {exhibit.Summary}"));

    /// <summary>
    /// Names must match exactly, case included.
    /// </summary>
    public static Exhibit Get(string name) => All.FirstOrDefault(exhibit => exhibit.Name == name)
        ?? throw new PlainException($"The gallery has no scene '{name}'. It has:\n{Listing}");
}
