/*
 * Lays out the damage, the achievements and the rewards of one player and reveals them piece by
 * piece. Setup throws away the pieces of an earlier call, builds new ones and gives each its
 * starting time through Queue. Draw then derives the counted damage and each piece's opacity and
 * size from the seconds alone, so any moment can be drawn directly. _Pieces ties these steps
 * together and also determines Duration.
 */
using Quill.Toolbox;
using TamberLib.Progress.Battles;
using TamberLib.Tables;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hud.Results;

/// <summary>What the player did and what they get for it: the damage counts up, then achievements and rewards are laid out.</summary>
public sealed class PersonalResultView : RevealedView
{
    const float CountSeconds = 1, SectionDelay = 0.4f, CardWidth = 122, CardHeight = 128, NameHeight = 30;

    /// <summary>The goods that a battle can bring, in the order shown.</summary>
    static readonly string[] _Goods =
    [
        ExperienceConstants.ExperienceItemId, CurrencyConstants.HolidayCurrencyItemId, CurrencyConstants.SoftCurrencyItemId,
        CurrencyConstants.HardCurrencyItemId, CurrencyConstants.CurrencyUpgradeBoostItemId, CurrencyConstants.UpgradeCurrencyItemId,
        CurrencyConstants.BattlePassExperienceItemId,
    ];

    /// <summary>The tiles, cards and the bonus, each with the moment at which it appears.</summary>
    readonly List<(CanvasGroup Piece, float From)> _Pieces = [];
    readonly CanvasGroup _Group;
    readonly Text _DamageText, _NoAchievements, _NoRewards, _Settled;
    readonly RectTransform _AchievementHost, _RewardHost;
    int _Damage;

    public PersonalResultView(IElement parent)
    {
        parent.Column(10).Add(this);
        _Group = this.Add(new CanvasGroup());
        var damage = this.Row(padding: new Insets(4, 0));
        damage.Label("", TextStyle.Row, Palette.TextMid).Says("Game/Result/DamageDealt").Grow();
        _DamageText = damage.Label("", TextStyle.Figure(32));
        _NoAchievements = this.Row(padding: new Insets(4, 0)).Label("", TextStyle.Body, Palette.TextLow)
            .Says("Game/Result/NoAchievements");
        _AchievementHost = this.Box("achievements").AsGrid(new Vector2(165, 48), spacing: 8, columns: 3);
        var heading = this.Row(12, new Insets(4, 10, 4, 0));
        heading.Label("", TextStyle.Row).Says("Game/Result/Rewards");
        _Settled = heading.Label("", TextStyle.Small, Palette.TextMid)
            .Says("Game/Result/Rewards/Settled").Aligned(TextAlign.Right).Grow();
        _RewardHost = this.Row(8).Sized(0, CardHeight);
        _NoRewards = _RewardHost.Paragraph("").Says("Game/Result/NoRewards").Grow();
    }

    /// <summary>
    /// The last piece queued is also the last to appear, because both the section start and the
    /// index in Queue only grow. Its start plus its own fade gives the end, but the damage count
    /// needs its full second even without pieces.
    /// </summary>
    public override float Duration => Math.Max(CountSeconds, _Pieces is [.., var last] ? last.From + Motion.Reward : 0);

    /// <param name="dailyBonus">The part of the rewards that the ship earns once a day, as markup; may be empty.</param>
    /// <param name="eventToken">The id under which the token of the running event has its name and its icon.</param>
    /// <param name="isSettledEarly">The rewards date from the loss of the ship. Damage and achievements may have grown since.</param>
    public void Setup(
        int damage, IEnumerable<BattleAchievement> achievements, IReadOnlyList<RewardDef> rewards, string dailyBonus, string eventToken,
        bool isSettledEarly)
    {
        // The list is the only record of the earlier pieces, so they are destroyed before it is
        // cleared. This covers the bonus line too, which lies outside both hosts.
        foreach (var (piece, _) in _Pieces)
            piece.Object.DestroyNow();
        _Pieces.Clear();
        _Damage = damage;
        foreach (var achievement in achievements.Where(achievement => achievement.Count > 0))
            Queue(BuildTile(achievement), SectionDelay);
        // Remembers where the achievements end; the notes for empty sections are decided by it
        // further down.
        int tiles = _Pieces.Count;
        // The outer loop sets the order of the cards, whatever the order of the rewards. A reward
        // whose template is not in _Goods gets no card, and two rewards of one template get a card
        // each.
        foreach (string templateId in _Goods)
        {
            // Matching still uses the template id; only the name and the icon come from the
            // event's token.
            string shownId = templateId == CurrencyConstants.HolidayCurrencyItemId ? eventToken : templateId;
            foreach (var reward in rewards.Where(reward => reward.TemplateId == templateId && reward.Count > 0))
                Queue(BuildCard(shownId, reward.Count), 2 * SectionDelay);
        }

        _NoAchievements.Shown(tiles == 0);
        // Must be settled before the bonus is queued, since the bonus would otherwise count as a
        // reward here.
        _NoRewards.Shown(_Pieces.Count == tiles);
        if (dailyBonus != "")
        {
            var bonus = this.Label("", TextStyle.Small, Palette.Signal).Says("Game/Result/Rewards/DailyBonus", dailyBonus);
            Queue(bonus.Aligned(TextAlign.Center), 2 * SectionDelay);
        }

        _Settled.Shown(isSettledEarly);
        // Comes last, when the damage and the pieces that Duration and Draw read are complete.
        Finish();
    }

    protected override void Draw(float seconds)
    {
        const float StartSize = 0.7f;
        _Group.Alpha = ProgressOf(seconds, 0, Motion.PanelIn);
        // Multiplied as a double, since a float cannot hold every whole number above 16,777,216
        // and a large figure could end slightly off.
        _DamageText.Value = ((int)Math.Round(_Damage * (double)ProgressOf(seconds, 0, CountSeconds))).ToSpacedString();
        foreach (var (piece, from) in _Pieces)
        {
            piece.Alpha = ProgressOf(seconds, from, Motion.Reward);
            // Size follows opacity, so both finish together: at an opacity of 0.5 the piece has a
            // size of 0.85.
            piece.Transform.LocalScale = new Vector3(Maths.Lerp(StartSize, 1, piece.Alpha));
        }
    }

    /// <summary>
    /// The count is read before the piece is added, so it is the piece's index across all sections.
    /// With three tiles, the first tile starts at 0.4 seconds and the first card at 0.8 seconds
    /// plus three steps.
    /// </summary>
    void Queue(IElement piece, float sectionStart) =>
        _Pieces.Add((piece.Add(new CanvasGroup()), sectionStart + _Pieces.Count * Motion.RewardStep));

    Shape BuildTile(BattleAchievement achievement)
    {
        var (icon, color) = GameIcons.Of(achievement.Type);
        var tile = _AchievementHost.Plate(Palette.Line.WithAlpha(0.07f), Metrics.ButtonCorner).AsRow(12, new Insets(12, 0));
        tile.Icon(icon, 24, color);
        var words = tile.Column(along: Align.Center).Grow();
        words.Label("", TextStyle.Figure(20) with { LineHeight = 1 }).Says("Game/Result/Times", achievement.Count.ToSpacedString());
        words.Label("", TextStyle.Small with { LineHeight = 1.2f }, Palette.TextMid).Says($"Game/Result/{achievement.Type}").Shortened();
        return tile;
    }

    /// <summary>
    /// The id must lead to an icon for which the palette has a colour, or reading Value throws.
    /// This holds for the event's token as well.
    /// </summary>
    Shape BuildCard(string shownId, int count)
    {
        string icon = GameIcons.OfItem(shownId);
        var card = _RewardHost.Card(Palette.OfGood(icon)!.Value).Sized(0, CardHeight).Grow();
        // Half the usual width is the least a card may take, which lets a row with many cards draw
        // closer together.
        card.Object.Get<LayoutElement>()!.MinWidth = CardWidth / 2;
        card.Icon(icon, 48).At(Anchor.Top, 0, 12);
        card.Label("", TextStyle.Figure(20)).Says("Game/Result/Gain", count.ToSpacedString()).At(Anchor.Bottom, 0, 38);
        card.Label("", TextStyle.Small with { LineHeight = Metrics.TitleLineHeight })
            .Says(Constants.SharedStringKeys.GetItemNameKey(shownId)).Aligned(TextAlign.Center)
            .Along(Anchor.Bottom, NameHeight, 8, margin: 5).Overflow = TextOverflow.Shrink;
        return card;
    }
}
