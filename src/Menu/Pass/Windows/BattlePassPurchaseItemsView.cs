using Quill.Extensions;
using TamberLib.Progress.BattlePass;
using Vantor.Interface;
using VantorDI;
using Zeph.Events;
using Zeph.Localization;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;

namespace Zeph.Pass.Windows;

/// <summary>What a pass brings next, without the rewards that come to everybody, and below it the two passes with their prices.</summary>
public sealed class BattlePassPurchaseItemsView : PassWidget
{
    public const float WindowWidth = 1200;

    const int CardsInLine = 6, Lines = 2, LevelsAhead = 10;
    const float CardHeight = 130;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    readonly List<RewardCards> _Lines = [];
    RectTransform _LinesRoot = null!;

    public PassPackRow Premium { get; private set; } = null!;
    public PassPackRow Elite { get; private set; } = null!;

    /// <summary>The cards that have a place, start rewards first, and how many of the track's are left over.</summary>
    public static (List<T> Placed, int More) Arrange<T>(IReadOnlyList<T> start, IReadOnlyList<T> track)
    {
        const int AllPlaces = CardsInLine * Lines;
        int places = start.Count + track.Count > AllPlaces ? AllPlaces - 1 : AllPlaces;
        var fromStart = start.Take(CardsInLine).ToList();
        var fromTrack = track.Take(places - fromStart.Count).ToList();
        return ([.. fromStart, .. fromTrack], track.Count - fromTrack.Count);
    }

    /// <summary>Only the elite pass shows its sale. The premium pass is not sold to a player who holds it.</summary>
    public void Setup(BattlePassPackDescriptor premium, BattlePassPackDescriptor elite, Action<BattlePassPackDescriptor> buy)
    {
        Premium.Setup(BattlePassRewardType.Premium, premium with { Discount = 0 }, () => buy(premium));
        Elite.Setup(BattlePassRewardType.Elite, elite, () => buy(elite));
        Premium.Shown(!_Pass.HasPremium);

        int lastLevel = _Pass.CurrentLevel + LevelsAhead;
        var coming = _Pass.AllCurrentSeasonRewards
            .Where(reward => reward.Level <= lastLevel && reward.Type != BattlePassRewardType.Free && !_Pass.RewardCollected(reward.Id))
            .Select(_Pass.AsReceived)
            .ToLookup(reward => reward.Level == 0);
        var (placed, more) = Arrange(coming[true].AsItems(), RewardItemUtils.StackItems(coming[false].AsItems(), _InventoryService));

        // Lines of one length: a full one above two left-overs looks like a mistake.
        int lines = (placed.Count + CardsInLine - 1) / CardsInLine;
        int inLine = (placed.Count + lines - 1) / Math.Max(1, lines);
        _Lines.ShowEach([.. placed.Chunk(Math.Max(1, inLine))], () => RewardCards.Build(_LinesRoot, CardHeight), (line, items) => line.Show(items));
        if (more > 0)
            _Lines[^1].Plate(Palette.Ink700, Contour.Card).Sized(CardHeight).Label("", TextStyle.Figure(32)).Says("Pass/More", more);
    }

    protected override void Build()
    {
        this.AsColumn(12);
        var perks = this.Row(32, new Insets(0, 0, 0, 4));
        foreach (string key in BattlePassService.PurchasePerkKeys)
        {
            var perk = perks.Row(8);
            perk.Icon("check", 20, Palette.Good);
            perk.Label("", TextStyle.Row).Says(key);
        }

        var well = this.Plate(Palette.Abyss.WithAlpha(0.45f), Metrics.PanelCorner).AsColumn(12, 16, across: Align.Center);
        well.Label("", TextStyle.Label, Palette.TextMid).Says("Pass/BuyWindow/Coming", LevelsAhead);
        _LinesRoot = well.Column(8, across: Align.Center);
        Premium = Build<PassPackRow>(this);
        Elite = Build<PassPackRow>(this);
    }
}
