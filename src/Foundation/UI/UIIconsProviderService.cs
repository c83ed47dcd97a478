using Quill.Rendering.Previews;
using Vantor.Interface;
using Zeph.Items;

namespace Zeph.UI;

/// <summary>The pictures that are more than one icon of <see cref="GameIcons"/>: those of items, and the flags of the navies.</summary>
public sealed class UIIconsProviderService
{
    [Dependency] readonly PreviewService _Previews = null!;

    /// <summary>A picture that fills its rectangle; set its item with <see cref="ItemPicture.Show"/>.</summary>
    public ItemPicture Picture(IElement parent) => new(parent, _Previews);

    /// <summary>Null for items that belong to no navy.</summary>
    public static (string Emblem, Color Field)? FlagOf(FractionType navy) => navy switch
    {
        FractionType.USA => ("star", Color.Parse("#2F6FD0")),
        FractionType.GreatBritain => ("anchor", Color.Parse("#C23B3B")),
        FractionType.Sweden => ("triangle", Color.Parse("#1E8F96")),
        FractionType.France => ("crown", Color.Parse("#7A4FC4")),
        FractionType.Italy => ("compass", Color.Parse("#2F9150")),
        FractionType.Japan => ("diamond", Color.Parse("#D9772B")),
        _ => null,
    };
}
