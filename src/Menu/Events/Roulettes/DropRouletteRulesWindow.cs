/*
 * Lists the prizes of one roulette in two columns, split by whether a slot has a target roll.
 * Build lays out the frame and two empty lists once; InitializeWindow then sets the texts and
 * fills the lists from the state in SetupData. Prizes with a target roll are drawn by
 * DropRouletteBestRewardView with their progress, and the others get a plain row that borrows its
 * static methods for name and chance.
 */
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Trade.Roulettes;
using Zeph.Cards;
using Zeph.UI.Windows;

namespace Zeph.Events.Roulettes;

/// <summary>How a roulette works, and each prize's chance on the very next spin.</summary>
[Window("DropRouletteRulesWindow")]
public sealed class DropRouletteRulesWindow : ZephWindowBase<bool, DropRouletteRulesWindow.SetupData>
{
    const float Width = 1160, RowHeight = 84, ListHeight = 464;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    WindowFrame _Frame = null!;
    Button _Done = null!;
    Text _FirstRule = null!;
    /// <summary>
    /// The contents of the two scrolling lists. Their headings lie outside, so clearing the
    /// children leaves the headings in place.
    /// </summary>
    RectTransform _Targeted = null!, _Ordinary = null!;

    protected override Button EnterButton => _Done;

    protected override void Build()
    {
        _Frame = this.Window("", Width, CloseWindow);
        _FirstRule = _Frame.Body.Paragraph("");
        var lists = _Frame.Body.Row(32, across: Align.Start);
        _Targeted = List(lists, "Window/DropRouletteRulesWindow/Targeted", 600);
        _Ordinary = List(lists, "Window/DropRouletteRulesWindow/Ordinary", 464);
        _Frame.Footer.Label("", TextStyle.Body, Palette.TextMid).Says("Window/DropRouletteRulesWindow/Note").Grow();
        _Done = _Frame.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }

    protected override void InitializeWindow(SetupData setup)
    {
        var roulette = setup.RouletteState;
        bool isPremium = setup.RouletteType == RouletteType.Premium;
        _Frame.Title.Says(DropRouletteView.TitleKeyOf(setup.RouletteType));
        // Both lists are emptied before they are filled, or the rows of an earlier setup would
        // stay above the new ones.
        _Targeted.ClearChildren(immediate: true);
        _Ordinary.ClearChildren(immediate: true);
        _FirstRule.Says(isPremium ? "Window/DropRouletteRulesWindow/Rule1_1" : "Window/DropRouletteRulesWindow/Rule1");

        var chances = RouletteSpin.NextChances(roulette);
        // NextChances answers in the order of the slots, so the two are paired before sorting. The
        // sort is stable: featured prizes come first, and the rest keep their order.
        foreach (var (slot, chance) in roulette.Slots.Zip(chances).OrderByDescending(each => each.First.Featured))
        {
            if (slot.TargetRoll >= 1)
            {
                // Takes the whole roulette rather than the chance from this loop, because
                // UpdateView finds the chance by the slot's index and also needs the spins made so
                // far.
                new DropRouletteBestRewardView(Row(_Targeted, slot), TextStyle.Row).Grow().UpdateView(roulette, slot, _Localization);
                continue;
            }

            var row = Row(_Ordinary, slot);
            DropRouletteBestRewardView.ShowName(row.Label("", TextStyle.Row).Shortened().Grow(), slot.Item, _Localization);
            DropRouletteBestRewardView.ShowChance(row.Label("", TextStyle.Figure(20)), slot, chance);
        }
    }

    static RectTransform List(IElement parent, string headingKey, float width)
    {
        var column = parent.Column(12).Sized(width, 0);
        column.Label("", TextStyle.Label, Palette.TextLow).Says(headingKey);
        // Returns the content of the scroll area, not the column, so that rows added by the caller
        // scroll beneath the fixed heading.
        return column.Scroll().Sized(0, ListHeight).Content.AsColumn(10);
    }

    Shape Row(IElement list, DropRouletteSlotState slot)
    {
        string itemId = slot.Item.ItemTypeId;
        var tint = _ItemCardViewService.TintOf(itemId);
        var row = list.Plate(tint.WithAlpha(0.24f), Metrics.ButtonCorner).BlendedTo(tint.WithAlpha(0.06f), Blend.Right).Sized(0, RowHeight)
            .AsRow(16, new Insets(12, 0, 20, 0));
        row.Plate(tint, 2).Along(Anchor.Left, 4);
        _Icons.Picture(row).Sized(112, RowHeight - 8).Show(itemId);
        return row;
    }

    public sealed record SetupData(DropRouletteState RouletteState, RouletteType RouletteType);
}
