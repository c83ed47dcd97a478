/*
 * Shows one pass as a row with emblem, name, note, sale ribbon, old price and buy button. The
 * constructor lays out empty parts, and Setup must follow to colour them, fetch the price of the
 * pack from the shop and set the action for a click.
 */
using TamberLib.Progress.BattlePass;
using Zeph.Pass.Parts;
using Zeph.Shop;

namespace Zeph.Pass.Windows;

/// <summary>A pack that holds a pass.</summary>
/// <param name="Discount">In per cent; below 1 there is no sale.</param>
public sealed record BattlePassPackDescriptor(string ShopPackId, decimal Discount);

/// <summary>One pass for sale: its name, what it unlocks, and its price.</summary>
public sealed class PassPackRow : PassWidget
{
    [Dependency] readonly ShopService _ShopService = null!;

    readonly Shape _Plate, _Sale;
    readonly Icon _Emblem;
    readonly Text _Name, _SalePercent;
    readonly PriceWidget _OldPrice;
    readonly PriceButton _Buy;
    readonly ShopItemEventMarkerView _EventMarker;
    /// <summary>
    /// The button is created once and looks this up at each click, so a repeated Setup replaces the
    /// action instead of adding a second one. Before Setup, a click does nothing.
    /// </summary>
    Action? _Clicked;

    public PassPackRow(IElement parent) : base(parent)
    {
        this.Sized(0, 96).AsRow(18, new Insets(24, 0));
        _Plate = this.Plate(Color.Clear, Contour.Card).Stretch();
        _Emblem = this.Icon("crown", 48);
        var lines = this.Column(4, across: Align.Start).Grow();
        _Name = lines.Label("", new TextStyle(24, FontWeight.Bold));
        Note = lines.Label("", TextStyle.Body, Palette.TextMid).Shortened();
        _EventMarker = new ShopItemEventMarkerView(this);
        _Sale = Ribbon.Plate(this, Palette.BadLo);
        _SalePercent = _Sale.Label("", TextStyle.Figure(16));
        _OldPrice = this.PriceLabel(18).StruckThrough();
        _Buy = this.PriceButton(() => _Clicked?.Invoke(), height: 56).Sized(200, 0);
    }

    public Text Note { get; }
    public Button BuyButton => _Buy.Button;

    public void Setup(BattlePassRewardType pass, BattlePassPackDescriptor pack, Action clicked)
    {
        _Clicked = clicked;
        var color = PassKit.ColorOf(pass);
        _Plate.Color = Color.Lerp(Palette.Ink850, color, 0.24f);
        _Plate.BlendedTo(Palette.Ink850, Blend.Right).Bordered(color.WithAlpha(0.5f));
        _Emblem.Color = color;
        _Name.Says("Pass/Held/" + pass).Color = color;
        // Overwrites whatever the note said, so a caller with a text of its own must set it after
        // Setup.
        Note.Says("Pass/Opens/" + pass);

        var price = _ShopService.GetDescriptor(pack.ShopPackId).PriceDescriptor;
        _Buy.Setup(price);
        _EventMarker.Setup(pack.ShopPackId);
        // Ribbon and old price share one limit and appear together. A discount of 25 shows 25 and
        // passes 0.25 on for the old price; 0.6 shows neither, although it would round to 1.
        _Sale.Shown(pack.Discount >= 1);
        // Math.Round takes halves to the even number, so 12.5 is shown as 12.
        _SalePercent.Says("Pass/Discount", (int)Math.Round(pack.Discount));
        _OldPrice.Shown(pack.Discount >= 1).Setup(IAPShopDataService.GenerateFakePrice(price, pack.Discount / 100));
    }
}
