/*
 * Adds up the season's rewards that are already collected, separately for three currency items,
 * and shows the sums in one row. The constructor builds the three figures and registers the track
 * signals; the base class then calls Refresh in a late frame after a signal. Each refresh sums
 * again from the service, so there is no running total to keep in step.
 */
using Quill.Toolbox;
using TamberLib.Tables;
using Zeph.Events;

namespace Zeph.Pass.Parts;

/// <summary>What the season has paid so far in silver, gold and keys.</summary>
public sealed class BPSeasonBankWidget : PassWidget
{
    [Dependency] readonly BattlePassService _Pass = null!;

    public BPSeasonBankWidget(IElement parent) : base(parent)
    {
        this.AsRow(12);
        this.Label("", TextStyle.Row).Says("Pass/Bank").Grow();
        SoftAmount = Amount(CurrencyConstants.SoftCurrencyItemId);
        HardAmount = Amount(CurrencyConstants.HardCurrencyItemId);
        KeysAmount = Amount(CurrencyConstants.NormalRouletteKeyId);
        RefreshWithTrack();
    }

    public Text SoftAmount { get; }
    public Text HardAmount { get; }
    public Text KeysAmount { get; }

    public override void Refresh()
    {
        SoftAmount.Value = Paid(CurrencyConstants.SoftCurrencyItemId);
        HardAmount.Value = Paid(CurrencyConstants.HardCurrencyItemId);
        KeysAmount.Value = Paid(CurrencyConstants.NormalRouletteKeyId);
    }

    Text Amount(string itemId)
    {
        var row = this.Row(8, new Insets(16, 0, 0, 0));
        row.Icon(GameIcons.OfItem(Heaps.ShownIdOf(itemId)), 26);
        return row.Label("", TextStyle.Figure(20));
    }

    /// <summary>
    /// With collected rewards of 100 and 250 of one item and an uncollected one of 500, the text
    /// shows 350; without a match the sum is 0.
    /// </summary>
    string Paid(string itemId) => _Pass.AllCurrentSeasonRewards
        .Where(reward => reward.ItemId == itemId && _Pass.RewardCollected(reward.Id)).Sum(reward => reward.Count).ToSpacedString();
}
