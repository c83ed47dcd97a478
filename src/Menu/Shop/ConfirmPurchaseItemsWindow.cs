using Quill.UI.Windows;
using TamberLib.Tables;
using Zeph.Cards;
using Zeph.Events;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>Shows what is in a pack, and asks whether to buy it.</summary>
[Window("ConfirmPurchaseItemsWindow")]
public sealed class ConfirmPurchaseItemsWindow
    : ZephWindowBase<ConfirmPurchaseItemsWindow.WindowResult, ConfirmPurchaseItemsWindow.SetupData>
{
    const float ItemHeight = 220, MinWidth = 560;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;

    readonly List<ItemCardView> _Views = [];
    RectTransform _ViewContainer = null!;
    CarriersNote _Carriers = null!;
    Text _ComesAnyway = null!;
    PriceButton _Buy = null!;

    public enum WindowResult { Cancel, Ok }

    public string ShopItemId { get; private set; } = "";

    public Button BuyButton => _Buy.Button;

    protected override Button EnterButton => BuyButton;

    protected override void Build()
    {
        var frame = this.Window("", width: 0, CloseWindow);
        frame.Add(new LayoutElement { MinWidth = MinWidth });
        frame.Title.Says("Shop/Confirm/Title");
        _ViewContainer = frame.Body.Row(12, new Insets(0, 12), Align.Center);
        _Carriers = new CarriersNote(frame.Body, TextStyle.Row, maxNames: 3);
        _ComesAnyway = frame.Body.Paragraph("", TextStyle.Row, Palette.Warn).Says("Shop/ComesAnyway").Aligned(TextAlign.Center);
        frame.Footer.Button("", CloseWindow, ButtonKind.Quiet).Says(Constants.SharedStringKeys.CancelText);
        _Buy = frame.Footer.PriceButton(Buy, height: 56, primary: true);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        Log.Info("ID: " + setup.ShopItemId);
        ShopItemId = setup.ShopItemId;
        Listen<HolidayEventFinishSignal>(_ => RefreshItems());
        RefreshItems();
        _Buy.Setup(_ShopService.GetDescriptor(ShopItemId).PriceDescriptor);
        BuyButton.Select();
    }

    protected override void OnFadedOut()
    {
        _ItemCardViewService.PushAll(_Views);
        ShopItemId = "";
    }

    /// <summary>Presses that were left over from a reward may open the question again, but buy nothing.</summary>
    void Buy()
    {
        if (!_RewardWindowService.RejectHastyPress())
            CloseWith(WindowResult.Ok);
    }

    void RefreshItems()
    {
        _ItemCardViewService.PushAll(_Views);
        var lines = _ShopService.GetDescriptor(ShopItemId).Def.PackDefs;
        foreach (var line in lines.Where(line => _ShopService.CanShowItemTemplate(line.ItemId)))
        {
            var strategy = line.ItemId == CurrencyConstants.NormalRouletteKeyId ? ShowStrategyType.NormalKey : ShowStrategyType.Default;
            var view = _ItemCardViewService.Pop(line.ItemId, _ViewContainer, count: line.Count, strategyType: strategy);
            _Views.Add(view.WithHeight(ItemHeight));
        }

        // Only for a single item, since what comes with a ship is meant for her.
        _Carriers.Setup(lines is [var only] ? only.ItemId : "");
        _ComesAnyway.Shown(lines.All(line => _ShopService.StillGives(line.ItemId)));
    }

    public sealed record SetupData(string ShopItemId);
}
