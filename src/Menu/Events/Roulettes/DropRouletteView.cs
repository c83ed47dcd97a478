/*
 * Builds the page of one roulette and keeps it in step with DropRouletteService. The constructor
 * lays out the wheel on the left and the season, main prize and buttons on the right; Refresh then
 * fills them from the current state. The spin buttons hand over to
 * MenuDropRouletteService.TryDrop, and during the playback ShowSpinning puts the skip button in
 * their place.
 */
using TamberLib;
using TamberLib.Trade.Roulettes;
using Zeph.Cards;
using Zeph.Devices;
using Zeph.Shell;
using Zeph.UI.Timers;

namespace Zeph.Events.Roulettes;

/// <summary>The page of one roulette: the wheel, its main prize, and the buttons that spin it.</summary>
public sealed class DropRouletteView : ScreenWidget
{
    /// <summary>
    /// The large button's text, price and spin count and the test for its red price all use this
    /// number.
    /// </summary>
    public const int ManySpins = 10;

    const float SideWidth = 500, AuraDiameter = 2200;

    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    /// <summary>
    /// Filled by SpinButton, so that Refresh can give both buttons the key icon of the season.
    /// </summary>
    readonly List<Icon> _PriceKeys = [];
    readonly RouletteType _Type;
    readonly Text _Season, _ManyPrice;
    readonly Countdown _Countdown;
    readonly MainPrizeView _MainPrize;
    readonly RectTransform _SpinButtons;
    /// <summary>
    /// The roulette that the wheel was last filled with; null before the first successful Refresh.
    /// </summary>
    DropRouletteState? _Shown;

    public DropRouletteView(IElement body, RouletteType type)
    {
        _Type = type;
        body.Box(type.ToString()).Stretch(MenuPanel.BelowHeader).Add(this);
        // Has to come before the buttons are made: binding a method such as OpenShopTab needs the
        // service to be there already.
        Connect();

        bool isPremium = type == RouletteType.Premium;
        // The right inset of 520 leaves room for the side column of 500 and a gap of 20.
        var stage = this.Box("stage").Stretch(new Insets(0, 20, SideWidth + 20, 0));
        var aura = isPremium ? Palette.OfRarity("Mythical") : Palette.OfRarity("Rare");
        stage.Plate(aura.WithAlpha(0.4f)).Sized(AuraDiameter).Blend = Blend.Glow;
        Wheel = new RouletteWheel(stage, isPremium ? Palette.Paid : Palette.Info, isPremium ? "key_premium" : "wheel");

        var side = this.Column(16).At(Anchor.Right).Sized(SideWidth, 0);
        var heading = side.Column(4);
        heading.Label("", TextStyle.Headline).Says(TitleKeyOf(type)).Shortened();
        var line = heading.Row(16);
        _Season = line.Label("", TextStyle.Row, Palette.TextMid).Grow();
        _Countdown = new Countdown(line).WithHint("Menu/DropRoulette/SeasonEnds");

        _MainPrize = new MainPrizeView(side);
        var ways = _MainPrize.Row(12, new Insets(0, 8, 0, 0));
        ExplanationButton = ways.Button("", () => _MenuDropRouletteService.OpenExplanationWindow(type), icon: "info", height: 48)
            .Says("Menu/DropRoulette/Rules").Grow();
        ways.Button("", _MenuDropRouletteService.OpenShopTab, icon: "shop", height: 48).Says("Menu/DropRoulette/GetKeys").Grow();

        // Holds the two spin buttons exactly, 60 + 12 + 96 = 168, and the skip button in the same
        // place. The page therefore keeps its height when ShowSpinning swaps them.
        var buttons = side.Box("buttons").Sized(0, 168);
        _SpinButtons = buttons.Column(12).Stretch();
        (ManyUnlockButton, _ManyPrice) = SpinButton(ManySpins, ButtonKind.Secondary, height: 60);
        (OneUnlockButton, _) = SpinButton(1, ButtonKind.Primary, height: 96);
        OneUnlockButton.WithKey(nameof(InterfaceControls.Play)).Caption!.Style = TextStyle.ScreenTitle;
        // Shares the Play key with the single spin; the two are not shown at the same time.
        SkipAnimButton = buttons.Button("", _MenuDropRouletteService.SkipDropAnimation, icon: "chevron_right", height: 64)
            .Says("Menu/DropRoulette/Skip").WithKey(nameof(InterfaceControls.Play)).Along(Anchor.Bottom, 64, 16).Shown(false);
    }

    public RouletteWheel Wheel { get; }
    public Button OneUnlockButton { get; }
    public Button ManyUnlockButton { get; }
    public Button SkipAnimButton { get; }
    public Button ExplanationButton { get; }

    public static string TitleKeyOf(RouletteType type) => type == RouletteType.Premium
        ? "Menu/DropRoulette/ClassifiedDropRouletteTitle"
        : "Menu/DropRoulette/StandartDropRouletteTitle";

    /// <summary>Shows the roulette as it is now.</summary>
    public void Refresh()
    {
        // Without a roulette or slots, the page keeps what it showed before.
        if (_Roulettes.RouletteOf(_Type) is not { Slots.Count: > 0 } roulette)
        {
            Log.Error($"Dont have {_Type} roulette or {_Type} roulette is empty (don't have slots)");
            return;
        }

        // The sectors are laid out anew when the state is a different one, for instance in a new
        // season; otherwise UpdateView below is enough.
        if (roulette != _Shown)
            Wheel.Fill(roulette, _ItemCardViewService, _Icons);
        _Shown = roulette;
        Wheel.UpdateView(roulette);
        _PriceKeys.ForEach(key => key.IconName = GameIcons.OfItem(_Roulettes.ShownKeyOf(_Type)));
        // Red is a hint and does not disable the button: with 9 keys a click still reaches
        // TryDrop, which offers the shop.
        _ManyPrice.Color = _Roulettes.CountKeys(_Type) < ManySpins ? Palette.BadText : Palette.TextHi;
        _Countdown.CountDownTo(_Roulettes.EndTime);
        // Season 4 looks for the key ending in "Season/4" and, if there is no such text, uses the
        // general one with the number put in.
        string seasonKey = $"Menu/DropRoulette/Season/{_Roulettes.SeasonId}";
        _Season.Says(_Localization.Has(seasonKey) ? seasonKey : "Menu/DropRoulette/Season", _Roulettes.SeasonId);
        // The first featured slot counts. If there is none, the panel keeps its last prize.
        if (roulette.Slots.Find(slot => slot.Featured) is { } featured)
            _MainPrize.Show(roulette, featured);
    }

    public void ShowSpinning(bool spinning)
    {
        _SpinButtons.Shown(!spinning);
        SkipAnimButton.Shown(spinning);
    }

    (Button Button, Text Price) SpinButton(int count, ButtonKind kind, float height)
    {
        bool isPrimary = kind == ButtonKind.Primary;
        // The lambda captures this button's own count, so one handler serves both buttons.
        var button = _SpinButtons.Button("", () => _MenuDropRouletteService.TryDrop(_Type, count), kind, height: height)
            .Says(count == 1 ? "Menu/DropRoulette/Unlock" : "Menu/DropRoulette/UnlockMany", count);
        var ink = isPrimary ? Palette.OnSignal : Palette.TextHi;
        var price = button.Row(6, new Insets(20, 0, 0, 0));
        _PriceKeys.Add(price.Icon("key", isPrimary ? 32 : 24, ink));
        return (button, price.Label(count.ToString(), TextStyle.Figure(isPrimary ? 28 : 20), ink));
    }
}
