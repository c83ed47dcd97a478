/*
 * Shows one item's details in a framed window. Build creates the frame and the widget, and
 * InitializeWindow then fills that widget from the setup data, so Build has to run first.
 */
using Quill.UI.Windows;
using Zeph.Cards.Info;
using Zeph.UI.Windows;

namespace Zeph.Hangar;

/// <summary>A window with all details of one item, owned or not.</summary>
[Window("ItemInfoWindow")]
[UnusedByGame]
public sealed class ItemInfoWindow : ZephWindowBase<bool, ItemInfoWindow.SetupData>
{
    const float Width = 680, InfoHeight = 640;

    ItemInfoWidget _ItemInfoWidget = null!;

    protected override void Build()
    {
        var frame = this.Window("", Width, () => CloseWith(false));
        frame.Title.Says("Hangar/Details");
        frame.Footer.Shown(false);
        _ItemInfoWidget = frame.Body.ItemInfo(ItemInfoWidgetShowConfig.SlotChange).Sized(0, InfoHeight);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        // A non-empty item id wins over the model id; SetupData("x") leaves it null, so the model
        // alone fills the widget.
        if (string.IsNullOrEmpty(setup.ItemId))
            _ItemInfoWidget.SetupByModel(setup.ModelId);
        else
            _ItemInfoWidget.SetupByItemId(setup.ItemId);
    }

    public sealed record SetupData(string ModelId, string? ItemId = null);
}
