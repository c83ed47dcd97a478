using System.Text.RegularExpressions;
using Quill.Toolbox;
using Vantor.Interface;

namespace Zeph.UI;

/// <summary>Icons inside a text, by the id of an item or by their own name, such as the coin before a price.</summary>
[ContentKind]
public sealed partial class TextIconRegister : DataAsset
{
    /// <summary>Used for an id without an icon.</summary>
    public const string DefaultEmoji = "<icon=help>";

    /// <summary>Icons by id, for things that are not items. The icons of goods come from <see cref="GameIcons.OfGoods"/>.</summary>
    public Dictionary<string, string> IconsContainers { get; init; } = [];

    [GeneratedRegex(@"\[icon:(\w+)\]", RegexOptions.IgnoreCase)]
    private static partial Regex TagRegex { get; }

    /// <summary>The <see cref="Markup"/> that draws the icon.</summary>
    public string GetGlyphIcon(string id) =>
        (IconsContainers.GetValueOrDefault(id) ?? GameIcons.OfGoods(id)) is { } icon ? $"<icon={icon}>" : DefaultEmoji;

    /// <summary>An amount after the icon of its currency, as markup that stays on one line.</summary>
    public string Price(string currencyId, long amount) => $"{GetGlyphIcon(currencyId)}\u00A0{amount.ToSpacedString()}";

    /// <summary>Turns each <c>[icon:id]</c> into its icon.</summary>
    public string ParseText(string text) =>
        string.IsNullOrEmpty(text) ? text : TagRegex.Replace(text, tag => GetGlyphIcon(tag.Groups[1].Value));

    [UnusedByGame]
    public bool ContainsTags(string? text) => !string.IsNullOrEmpty(text) && TagRegex.IsMatch(text);
}
