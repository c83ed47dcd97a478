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
    public const int ManySpins = 10;

    const float SideWidth = 500, AuraDiameter = 2200;

    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly MenuDropRouletteService _Service = null!;
    [Dependency] readonly ItemCardViewService _Cards = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly List<Icon> _PriceKeys = [];
    readonly RouletteType _Type;
    DropRouletteState? _Shown;
    Countdown _Countdown = null!;
    Text _Season = null!, _MainPrizeText = null!, _ManyPrice = null!;
    Shape _PrizeLight = null!;
    ItemPicture _PrizePicture = null!;
    DropRouletteBestRewardView _BestReward = null!;
    RectTransform _SpinButtons = null!;

    public DropRouletteView(IElement body, RouletteType type)
    {
        _Type = type;
        body.Box(type.ToString()).Stretch(MenuPanel.BelowHeader).Add(this);
        Connect();

        bool isPremium = type == RouletteType.Premium;
        var stage = this.Box("stage").Stretch(new Insets(0, 20, SideWidth + 20, 0));
        var aura = isPremium ? Palette.OfRarity("Mythical") : Palette.OfRarity("Rare");
        stage.Plate(aura.WithAlpha(0.4f)).Sized(AuraDiameter).Blend = Blend.Glow;
        Wheel = new RouletteWheel(stage, isPremium ? Palette.Paid : Palette.Info, isPremium ? "key_premium" : "wheel");

        var side = this.Column(16).At(Anchor.Right).Sized(SideWidth, 0);
        BuildHeading(side);
        BuildMainPrize(side);
        BuildButtons(side);
    }

    public RouletteWheel Wheel { get; }
    public Button OneUnlockButton { get; private set; } = null!;
    public Button ManyUnlockButton { get; private set; } = null!;
    public Button SkipAnimButton { get; private set; } = null!;
    public Button ExplanationButton { get; private set; } = null!;

    public static string TitleKeyOf(RouletteType type) => type == RouletteType.Premium
        ? "Menu/DropRoulette/ClassifiedDropRouletteTitle"
        : "Menu/DropRoulette/StandartDropRouletteTitle";

    /// <summary>Shows the roulette as it is now.</summary>
    public void Refresh()
    {
        if (_Roulettes.RouletteOf(_Type) is not { Slots.Count: > 0 } roulette)
        {
            Log.Error($"Dont have {_Type} roulette or {_Type} roulette is empty (don't have slots)");
            return;
        }

        if (roulette != _Shown)
            Wheel.Fill(roulette, _Cards, _Icons);
        _Shown = roulette;
        Wheel.UpdateView(roulette);
        _PriceKeys.ForEach(key => key.IconName = GameIcons.OfItem(_Roulettes.ShownKeyOf(_Type)));
        _ManyPrice.Color = _Roulettes.CountKeys(_Type) < ManySpins ? Palette.BadText : Palette.TextHi;
        _Countdown.To(_Roulettes.EndTime);
        string seasonKey = $"Menu/DropRoulette/Season/{_Roulettes.SeasonId}";
        _Season.Says(_Localization.Has(seasonKey) ? seasonKey : "Menu/DropRoulette/Season", _Roulettes.SeasonId);
        if (roulette.Slots.Find(slot => slot.Featured) is not { } featured)
            return;

        string itemId = featured.Item.ItemTypeId;
        string name = _Localization.Get(Constants.SharedStringKeys.GetItemNameKey(itemId));
        _PrizePicture.Show(itemId);
        _PrizeLight.Color = _Cards.TintOf(itemId).WithAlpha(0.6f);
        _BestReward.UpdateView(roulette, featured, _Localization);
        if (!featured.CanTakeMore)
            _MainPrizeText.Says("Menu/DropRoulette/MainPrizeWon", name);
        else if (_Roulettes.WorthOf(featured) is [var (paidIn, amount)] && paidIn != itemId)
            _MainPrizeText.Says("Reward/PaidOut", name, _TextIcons.Price(paidIn, amount));
        else
            _MainPrizeText.Says("Menu/DropRoulette/MainPrizeUnlocks", name, featured.MostSpins);
    }

    public void ShowSpinning(bool spinning)
    {
        _SpinButtons.Shown(!spinning);
        SkipAnimButton.Shown(spinning);
    }

    void BuildHeading(IElement side)
    {
        var heading = side.Column(4);
        heading.Label("", TextStyle.Headline).Says(TitleKeyOf(_Type)).Shortened();
        var line = heading.Row(16);
        _Season = line.Label("", TextStyle.Row, Palette.TextMid).Grow();
        _Countdown = new Countdown(line).WithHint("Menu/DropRoulette/SeasonEnds");
    }

    void BuildMainPrize(IElement side)
    {
        var panel = side.Panel().AsColumn(12, 24);
        panel.Label("", TextStyle.Label, Palette.TextMid).Says("Menu/DropRoulette/MainPrize");
        var showcase = panel.Box("showcase").Sized(0, 230);
        _PrizeLight = showcase.Plate(Color.Clear).Stretch(new Insets(-16, -24)).With(light => light.Blend = Blend.Glow);
        _PrizePicture = _Icons.Picture(showcase).Stretch();
        _BestReward = new DropRouletteBestRewardView(panel, TextStyle.WindowTitle);
        _MainPrizeText = panel.Paragraph("");

        var ways = panel.Row(12, new Insets(0, 8, 0, 0));
        ExplanationButton = ways.Button("", () => _Service.OpenExplanationWindow(_Type), icon: "info", height: 48)
            .Says("Menu/DropRoulette/Rules").Grow();
        ways.Button("", _Service.OpenShopTab, icon: "shop", height: 48).Says("Menu/DropRoulette/GetKeys").Grow();
    }

    void BuildButtons(IElement side)
    {
        var place = side.Box("buttons").Sized(0, 168);
        _SpinButtons = place.Column(12).Stretch();
        (ManyUnlockButton, _ManyPrice) = SpinButton(ManySpins, ButtonKind.Secondary, height: 60);
        (OneUnlockButton, _) = SpinButton(1, ButtonKind.Primary, height: 96);
        OneUnlockButton.WithKey(nameof(InterfaceControls.Play)).Caption!.Style = TextStyle.ScreenTitle;
        SkipAnimButton = place.Button("", _Service.SkipDropAnimation, icon: "chevron_right", height: 64).Says("Menu/DropRoulette/Skip")
            .WithKey(nameof(InterfaceControls.Play)).Along(Anchor.Bottom, 64, 16).Shown(false);
    }

    (Button Button, Text Price) SpinButton(int count, ButtonKind kind, float height)
    {
        bool isPrimary = kind == ButtonKind.Primary;
        var button = _SpinButtons.Button("", () => _Service.TryDrop(_Type, count), kind, height: height)
            .Says(count == 1 ? "Menu/DropRoulette/Unlock" : "Menu/DropRoulette/UnlockMany", count);
        var ink = isPrimary ? Palette.OnSignal : Palette.TextHi;
        var price = button.Row(6, new Insets(20, 0, 0, 0));
        _PriceKeys.Add(price.Icon("key", isPrimary ? 32 : 24, ink));
        return (button, price.Label(count.ToString(), TextStyle.Figure(isPrimary ? 28 : 20), ink));
    }
}
