using Vantor.Interface;

namespace Zeph.UI;

/// <summary>The picture of an item, fitted into its rectangle.</summary>
public sealed class ItemPicture : Widget
{
    Icon? _StandIn;

    /// <summary>The template or main item id; null while it shows nothing.</summary>
    public string? ItemId { get; private set; }

    public ItemPicture Show(string? itemId)
    {
        ItemId = itemId;
        if (_StandIn is null)
        {
            _StandIn = this.Icon("help").Stretch();
            _StandIn.RectTransform.AnchorMin = new Vector2(0.2f);
            _StandIn.RectTransform.AnchorMax = new Vector2(0.8f);
        }

        _StandIn.Shown(itemId is not null).IconName = itemId is null ? null : GameIcons.OfItem(itemId);
        _StandIn.Color = Palette.OfGood(_StandIn.IconName ?? "") ?? Palette.TextMid;
        return this;
    }
}
