using Quill.UI.Windows;
using TamberLib.Localization;
using Vantor.Interface;
using VantorDI;
using Zeph.Cards.Info;
using Zeph.UI.Windows;

namespace Zeph.Hangar;

/// <summary>All about one item, owned or not, in a window of its own.</summary>
[Window("ItemInfoWindow")]
public sealed class ItemInfoWindow : ZephWindowBase<bool, ItemInfoWindow.SetupData>
{
    const float Width = 680, InfoHeight = 640;

    [Dependency] readonly ILocalization _Localization = null!;

    ItemInfoWidget _ItemInfoWidget = null!;

    protected override void Build() => _ItemInfoWidget = this.Window(_Localization.Get("Hangar/Details"), Width, () => CloseWith(false))
        .Body.ItemInfo(ItemInfoWidgetShowConfig.SlotChange).Sized(0, InfoHeight);

    protected override void InitializeWindow(SetupData setup)
    {
        if (string.IsNullOrEmpty(setup.ItemId))
            _ItemInfoWidget.SetupByModel(setup.ModelId);
        else
            _ItemInfoWidget.SetupByItemId(setup.ItemId);
    }

    public sealed record SetupData(string ModelId, string? ItemId = null);
}
