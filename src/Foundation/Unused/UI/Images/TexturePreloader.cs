using System.Collections;
using Vantor.Drawing;

namespace TamberLib.UI.Images;

/// <summary>Loads pictures from the content one after another, before they are needed, and keeps them for good.</summary>
[UnusedByGame]
public sealed class TexturePreloader : Component
{
    readonly Dictionary<string, Texture> _TexturesCache = [];

    public static TexturePreloader? Instance => App.Current.Stage.Find<TexturePreloader>();

    /// <summary>Paths in the content folder.</summary>
    public required IReadOnlyList<string> AssetNames { get; init; }

    public Texture? GetTexture(string assetName) => _TexturesCache.GetValueOrDefault(assetName);

    public void Preload() => Start(ReadAll());

    /// <summary>If a picture cannot be read, that is logged and the callback is not called.</summary>
    internal static IEnumerator Read(string assetName, Action<Texture> done)
    {
        var request = Resources.LoadInBackground<Texture>(Path.ChangeExtension(assetName, null));
        yield return Wait.Until(() => request.IsDone);
        if (request.Result is { } texture)
            done(texture);
        else
            Log.Error($"There is no picture '{assetName}'.");
    }

    protected override void OnFirstFrame()
    {
        Object.KeepAcrossScenes();
        Preload();
    }

    IEnumerator ReadAll()
    {
        foreach (string name in AssetNames)
            yield return Read(name, texture => _TexturesCache.TryAdd(name, texture));
    }
}
