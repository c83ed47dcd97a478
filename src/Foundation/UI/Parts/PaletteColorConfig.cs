using Vantor.Interface;

namespace Quill.UI.Parts;

/// <summary>A named colour, or with <c>UseMapping</c> another name for the colour <c>MappingKey</c>.</summary>
public sealed record PaletteColorConfigRecord(string RecordKey, Color Value = default, bool UseMapping = false, string MappingKey = "");

/// <summary>The named colours of the game: those of this file, and those of the style sheet, such as "ally" or "rarity/Rare".</summary>
[ContentKind]
public sealed class PaletteColorConfig : DataAsset
{
    Dictionary<string, Color>? _ColorMap;

    /// <summary>Used for every colour that cannot be found, and hard to overlook.</summary>
    public static Color Missing => new(1, 0, 1);

    public List<PaletteColorConfigRecord> Colors { get; init; } = [];

    public Color GetRawColor(string? key)
    {
        Initialize(force: false);
        if (key is null)
            return Missing;
        if (_ColorMap!.TryGetValue(key, out var own))
            return own;
        return key.Split('/') is ["rarity", var rarity] ? Palette.OfRarity(rarity) : Palette.Find(key) ?? Missing;
    }

    public void Initialize(bool force)
    {
        if (_ColorMap is not null && !force)
            return;

        var records = Colors.ToDictionary(record => record.RecordKey);
        _ColorMap = Colors.ToDictionary(record => record.RecordKey, record => Resolve(record, records));
    }

    public override void OnLoaded() => Initialize(force: true);

    static Color Resolve(PaletteColorConfigRecord record, Dictionary<string, PaletteColorConfigRecord> records)
    {
        HashSet<string> visited = [];
        while (record.UseMapping && visited.Add(record.MappingKey) && records.TryGetValue(record.MappingKey, out var named))
            record = named;
        return record.Value;
    }
}
