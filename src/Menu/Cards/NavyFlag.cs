using Zeph.Items;

namespace Zeph.Cards;

/// <summary>The flag of an item's navy.</summary>
public sealed class NavyFlag : Widget
{
    readonly Shape _Field;
    readonly Icon _Emblem;

    public NavyFlag(IElement parent)
    {
        _Field = parent.Plate(Color.Clear, 2).Bordered(Color.White.WithAlpha(0.35f)).Sized(24, 16);
        _Field.Add(this);
        _Emblem = _Field.Icon("star", 12).At(Anchor.Center);
    }

    /// <summary>Hides itself for items that belong to no navy.</summary>
    public void Show(FractionType navy)
    {
        var flag = UIIconsProviderService.FlagOf(navy);
        _Field.Shown(flag is not null).Color = flag?.Field ?? Color.Clear;
        _Emblem.IconName = flag?.Emblem;
    }
}
