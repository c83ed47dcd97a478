using Quill.Toolbox;
using TamberLib;
using TamberLib.Trade.Roulettes;

namespace Zeph.Events.Roulettes;

/// <summary>A prize that is guaranteed after a number of spins: its chance on the next one, and how far the player has come.</summary>
public sealed class DropRouletteBestRewardView : Widget
{
    /// <summary>The least that the bar shows once the count has begun.</summary>
    const float Sliver = 0.05f;

    Text _Name = null!, _Chance = null!, _Opens = null!;
    Bar _Progress = null!;

    public static DropRouletteBestRewardView Build(IElement parent, TextStyle nameStyle)
    {
        var view = parent.Column(8, along: Align.Center).Add(new DropRouletteBestRewardView());
        var head = view.Row(12);
        view._Name = head.Label("", nameStyle).Shortened().Grow();
        view._Chance = head.Label("", TextStyle.Figure(20));
        var foot = view.Row(12);
        view._Progress = foot.Bar(Palette.Signal).Grow();
        view._Progress.Object.Get<LayoutElement>()!.FlexibleHeight = 0;
        view._Opens = foot.Label("", TextStyle.SmallLabel, Palette.TextMid);
        return view;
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
