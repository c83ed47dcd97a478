using Quill.Toolbox;
using TamberLib;
using TamberLib.Trade.Roulettes;

namespace Zeph.Events.Roulettes;

/// <summary>A prize that is guaranteed after a number of spins: its chance on the next one, and how far the player has come.</summary>
public sealed class DropRouletteBestRewardView : Widget
{
    /// <summary>The least that the bar shows once the count has begun.</summary>
    const float Sliver = 0.05f;

    readonly Text _Name, _Chance, _Opens;
    readonly Bar _Progress;

    public DropRouletteBestRewardView(IElement parent, TextStyle nameStyle)
    {
        parent.Column(8, along: Align.Center).Add(this);
        var head = this.Row(12);
        _Name = head.Label("", nameStyle).Shortened().Grow();
        _Chance = head.Label("", TextStyle.Figure(20));
        var foot = this.Row(12);
        _Progress = foot.Bar(Palette.Signal).Grow();
        _Progress.Object.Get<LayoutElement>()!.FlexibleHeight = 0;
        _Opens = foot.Label("", TextStyle.SmallLabel, Palette.TextMid);
    }

    static string DecimalSign => App.Current.Interface.Numbers.NumberFormat.NumberDecimalSeparator;

    /// <summary>Shows a chance from 0 to 1, with the same words on all roulette screens.</summary>
    public static void ShowChance(Text label, DropRouletteSlotState slot, decimal chance)
    {
        label.Color = slot.CanTakeMore ? Palette.TextHi : Palette.Good;
        if (slot.CanTakeMore)
            label.Says("Menu/DropRoulette/Chance", RouletteFigures.RoundToFourDigits(chance * 100).Replace(".", DecimalSign));
        else
            label.Says("Menu/DropRoulette/Won");
    }

    public static void ShowName(Text label, DropRouletteItem prize, ILocalization localization)
    {
        string nameKey = Constants.SharedStringKeys.GetItemNameKey(prize.ItemTypeId);
        if (prize.Amount > 1)
            label.Says("Menu/DropRoulette/NameAndAmount", localization.Get(nameKey), prize.Amount.ToSpacedString());
        else
            label.Says(nameKey);
    }

    public void UpdateView(DropRouletteState roulette, DropRouletteSlotState slot, ILocalization localization)
    {
        int opens = RouletteFigures.GetCurrentOpens(roulette, slot);
        ShowName(_Name, slot.Item, localization);
        ShowChance(_Chance, slot, RouletteSpin.NextChances(roulette)[roulette.Slots.IndexOf(slot)]);
        _Opens.Says("Menu/DropRoulette/Opens", opens, slot.MostSpins);
        _Progress.Filling.Color = slot.CanTakeMore ? Palette.Signal : Palette.Good;
        _Progress.Value = slot.CanTakeMore ? Math.Max(opens > 0 ? Sliver : 0, (float)opens / slot.MostSpins) : 1;
    }
}
