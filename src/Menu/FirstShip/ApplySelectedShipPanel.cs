using Zeph.Hangar.Widgets;
using Zeph.Items.Stats;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.FirstShip;

/// <summary>One ship from close by: her peculiarities, her camouflages, and the button that takes her.</summary>
public sealed class ApplySelectedShipPanel : HangarPanel
{
    public const float CamouflageSide = 142;

    const int PeculiarityRows = 4;
    const float ConfirmHeight = 84;

    /// <summary>The choice is for good, so a second press of the key that chose a card must not make it.</summary>
    readonly PressDebounce _Debounce = new(0.5f);

    readonly List<(RectTransform Row, Icon Symbol, Text Name, Text Meaning)> _Peculiarities = [];
    ShipTitle _Title = null!;
    Text _ShipInfoText = null!, _BonusValueText = null!;
    RectTransform _BonusWidget = null!, _Camouflages = null!;

    /// <summary>The player takes the ship, or wants to buy her.</summary>
    public event Action? Confirmed;

    public RectTransform CamosHost { get; private set; } = null!;
    public Button ToBattleButton { get; private set; } = null!;
    public Button BuyButton { get; private set; } = null!;

    protected override Button DefaultButton => ToBattleButton;

    public void ShowShip(string modelId, IReadOnlyList<ItemPeculiarityConfig> peculiarities, bool hasCamouflages)
    {
        _Title.Show(modelId);
        _ShipInfoText.Says(GetStartItemDescriptionKey(modelId));
        _Camouflages.Shown(hasCamouflages);
        foreach (var (index, (row, symbol, name, meaning)) in _Peculiarities.Index())
        {
            if (!row.Shown(index < peculiarities.Count).Object.Active)
                continue;
            string key = GetItemPeculiarityKey(peculiarities[index].Peculiarity);
            symbol.IconName = peculiarities[index].Icon;
            symbol.Color = peculiarities[index].IsDrawback ? Palette.Warn : Palette.Good;
            name.Says(key);
            meaning.Says(key + "/Meaning");
        }
    }

    /// <param name="price">Null for a ship that is free.</param>
    /// <param name="bonus">What comes with her, as markup; empty for nothing.</param>
    public void ShowPrice(string? price, string bonus)
    {
        ToBattleButton.Shown(price is null);
        BuyButton.Shown(price is not null).Says("StartShip/Buy", price);
        _BonusWidget.Shown(bonus.Length > 0);
        _BonusValueText.Says("StartShip/Bonus", bonus);
    }

    /// <summary>Moves the focus to the button once a camouflage is chosen. The key that chose it must not press the button too.</summary>
    public void LeadKeysToBattle()
    {
        if (!Layer.Focus.IsShown || !ToBattleButton.IsReachable)
            return;
        _Debounce.Restart();
        ToBattleButton.Select();
    }

    protected override void Build(RectTransform body)
    {
        OwnHeader(body).Label("", TextStyle.Row).Says("StartShip/AllShips").Rimmed();
        _Title = new ShipTitle(body, TextStyle.Verdict).At(Anchor.TopLeft, Margin, Top);

        _Camouflages = body.Column(Gap).At(Anchor.BottomLeft, Margin, Margin);
        _Camouflages.Label("", TextStyle.PanelTitle).Says("StartShip/Camouflage").Rimmed();
        CamosHost = _Camouflages.Row(Gap);

        var side = body.Column(16).At(Anchor.BottomRight, Margin, Margin).Sized(NarrowPane, 0);
        BuildDescription(side.Panel(0.9f).AsColumn(20, PanePadding));
        _BonusWidget = side.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Raked(6)).Bordered(Palette.Paid.WithAlpha(0.5f))
            .Sized(0, 48).AsRow(along: Align.Center).RectTransform;
        _BonusValueText = _BonusWidget.Label("", TextStyle.Row, Palette.PaidHi);
        BuyButton = side.Button("", Confirm, ButtonKind.Paid, height: ConfirmHeight);
        BuyButton.Caption!.Style = TextStyle.ScreenTitle;
        ToBattleButton = side.Button("", Confirm, ButtonKind.Primary, "battle", ConfirmHeight).Says("StartShip/ToBattle");
        ToBattleButton.Caption!.Style = TextStyle.ScreenTitle with { Size = 28 };
        ToBattleButton.Symbol!.Sized(40);
        ToBattleButton.WithKey("Enter");
    }

    protected override void OnShown() => _Debounce.Restart();

    protected override void OnShownFrame()
    {
        if (_Debounce.IsOn && _InputService.Interface.PressesAnything)
            _Debounce.Restart();
    }

    void BuildDescription(IElement pane)
    {
        _ShipInfoText = pane.Paragraph("", new TextStyle(20), Palette.TextHi);
        pane.Divider();
        for (int i = 0; i < PeculiarityRows; i++)
        {
            var row = pane.Row(16);
            var symbol = row.Plate(Palette.Ink700, Metrics.IconButtonCorner).Sized(52).Icon("info", 30).At(Anchor.Center);
            var lines = row.Column(2).Grow();
            _Peculiarities.Add((row, symbol, lines.Label("", TextStyle.Row), lines.Paragraph("")));
        }
    }

    void Confirm()
    {
        if (IsShown && _Debounce.TryAccept())
            Confirmed?.Invoke();
    }
}
