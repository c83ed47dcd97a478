namespace Vantor;

/// <summary>The layers of scene objects by name.</summary>
[ContentKind]
public sealed class LayerTable : DataAsset
{
    const string Path = "Config/LayerTable";

    public required Dictionary<string, int> Numbers { get; init; }

    /// <exception cref="ContentException">There is no layer of that name.</exception>
    public static int NumberOf(string name) => Resources.Require<LayerTable>(Path).Numbers.TryGetValue(name, out int number)
        ? number
        : throw new ContentException(ContentFiles.DisplayPath(Path + ContentFiles.DataEnding), $"there is no layer '{name}'");

    public override void OnLoaded()
    {
        if (Numbers.Values.Any(number => number is < 0 or > 31) || Numbers.Values.Distinct().Count() < Numbers.Count)
            throw new PlainException("each layer needs its own number from 0 to 31");
    }
}
