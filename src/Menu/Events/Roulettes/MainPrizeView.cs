/*
 * Presents the featured prize of a roulette with its picture, a glow in the item's colour, the
 * progress towards it and a sentence on what winning it means. The constructor builds the parts
 * empty, and DropRouletteView calls Show on each refresh that finds a featured slot.
 */
using TamberLib;
using TamberLib.Trade.Roulettes;
using Zeph.Cards;

namespace Zeph.Events.Roulettes;

/// <summary>The prize for which a roulette is spun, and how near the player is to it.</summary>
sealed class MainPrizeView : ScreenWidget
{
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly Shape _Light;
    readonly ItemPicture _Picture;
    readonly DropRouletteBestRewardView _BestReward;
    readonly Text _MainPrizeText;

    public MainPrizeView(IElement parent)
    {
        parent.Panel().AsColumn(12, 24).Add(this);
        // Must precede the picture below, which is made with the _Icons dependency.
        Connect();
        this.Label("", TextStyle.Label, Palette.TextMid).Says("Menu/DropRoulette/MainPrize");
        var showcase = this.Box("showcase").Sized(0, 230);
        _Light = showcase.Plate(Color.Clear).Stretch(new Insets(-16, -24)).With(light => light.Blend = Blend.Glow);
        _Picture = _Icons.Picture(showcase).Stretch();
        _BestReward = new DropRouletteBestRewardView(this, TextStyle.WindowTitle);
        _MainPrizeText = this.Paragraph("");
    }

    public void Show(DropRouletteState roulette, DropRouletteSlotState prize)
    {
        string itemId = prize.Item.ItemTypeId;
        string name = _Localization.Get(Constants.SharedStringKeys.GetItemNameKey(itemId));
        _Picture.Show(itemId);
        _Light.Color = _ItemCardViewService.TintOf(itemId).WithAlpha(0.6f);
        _BestReward.UpdateView(roulette, prize, _Localization);
        // The order matters: a prize that can no longer be won says so, whatever it is worth. Next
        // comes one that would be paid out as a single other item, for which the text names that
        // item and amount. A worth of several items, or of the prize itself, falls through to the
        // promise of the prize within MostSpins.
        if (!prize.CanTakeMore)
            _MainPrizeText.Says("Menu/DropRoulette/MainPrizeWon", name);
        else if (_Roulettes.WorthOf(prize) is [var (paidIn, amount)] && paidIn != itemId)
            _MainPrizeText.Says("Reward/PaidOut", name, _TextIcons.Price(paidIn, amount));
        else
            _MainPrizeText.Says("Menu/DropRoulette/MainPrizeUnlocks", name, prize.MostSpins);
    }
}
