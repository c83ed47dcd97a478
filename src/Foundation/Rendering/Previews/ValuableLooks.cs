using Zeph.Models.Studio;

namespace Zeph.Rendering.Previews;

/// <summary>What money, keys and tokens look like, by item id.</summary>
[ContentKind]
public sealed class ValuableLooks : DataAsset
{
    public static ValuableLooks Shipped => Resources.Require<ValuableLooks>("Config/ValuableLooks");

    public required Dictionary<string, ValuableLook> Looks { get; init; }

    /// <summary>Things without a body, such as abilities, are shown as this with their own icon on it.</summary>
    public required ValuableLook Emblem { get; init; }

    /// <summary>The goods in each series of packs: the pack "gold_3" is the third heap of the item that "gold" names.</summary>
    public required Dictionary<string, string> Packs { get; init; }

    /// <summary>Null for an id that is not a pack's.</summary>
    public ItemDescriptor? HeapOf(string packId) =>
        packId is [.. var series, '_', >= '1' and <= '9' and var size] && Packs.TryGetValue(series, out string? itemId)
            ? new ItemDescriptor(itemId, size - '0')
            : null;

    /// <summary>The heap of the same size in the series of other goods; the pack's own if these have no series.</summary>
    public string HeapLike(string packId, string itemId) =>
        HeapOf(packId) is not null && Packs.FirstOrDefault(series => series.Value == itemId).Key is { } name
            ? $"{name}_{packId[^1]}"
            : packId;

    /// <summary>
    /// An id without its own look has the look of the id without its last word: a new event's token looks like the plain one.
    /// </summary>
    public ValuableLook? Of(string itemId) =>
        Looks.GetValueOrDefault(itemId) ?? Looks.GetValueOrDefault(itemId[..Math.Max(0, itemId.LastIndexOf('_'))]);
}
