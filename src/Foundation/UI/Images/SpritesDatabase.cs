using Vantor.Interface;

namespace TamberLib.UI.Images;

/// <summary>Finds sprites by name: in its atlases first, then among its single ones, where the case does not matter.</summary>
public sealed class SpritesDatabase : Component
{
    readonly Dictionary<string, Sprite> _SpritesDict = [];
    bool _InitDone;

    public Sprite? DefaultSprite { get; init; }
    public IReadOnlyList<IReadOnlyDictionary<string, Sprite>> Atlases { get; init; } = [];

    /// <summary>Each is named as its texture is; of two with one name the later counts.</summary>
    public IReadOnlyList<Sprite> Sprites { get; init; } = [];

    public void Init()
    {
        _InitDone = true;
        foreach (var sprite in Sprites)
            _SpritesDict[sprite.Texture.Name] = _SpritesDict[sprite.Texture.Name.ToLowerInvariant()] = sprite;
    }

    public Sprite? GetSprite(string name)
    {
        if (!_InitDone)
            Init();
        var sprite = Atlases.FirstOrDefault(atlas => atlas.ContainsKey(name))?[name]
            ?? _SpritesDict.GetValueOrDefault(name)
            ?? _SpritesDict.GetValueOrDefault(name.ToLowerInvariant());
        if (sprite is null)
            Log.Error($"Can't find sprite with name: '{name}'");
        return sprite ?? DefaultSprite;
    }
}
