/*
 * Shows the path as two columns: the active stage with route, challenges and reward, and a list of
 * the stages ahead. The constructor builds the frame once, with one hexagon for each stage, and
 * Refresh brings the contents up to date from RookiePathService. Challenge rows and stage cards
 * are kept in lists and reused between refreshes. Without an active stage both columns give way to
 * a single line of text.
 */
using Quill.Extensions;
using Quill.Toolbox;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Rookie;

/// <summary>The active stage with its challenges and its reward, beside the later stages. The last stage has all the room.</summary>
public sealed class RookieStageView : PassWidget
{
    const float AheadWidth = 500, Gap = 12, NodeSize = 44, LegLength = 36;

    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;

    readonly List<RookiePathChallengeWidget> _Rows = [];
    readonly List<RookiePathNextStageWidget> _NextStages = [];
    /// <summary>
    /// In the order of the path. Leg is the line that leads to the node from the one before, so the
    /// first node has none.
    /// </summary>
    readonly List<(LevelHexagon Node, Shape? Leg)> _Route = [];
    readonly RectTransform _Columns, _Active, _Ahead, _NextStageRoot;
    readonly Text _Title, _Brief, _Walked;
    readonly StageRewardView _Reward;

    public RookieStageView(IElement parent) : base(parent)
    {
        _Walked = this.Label("", TextStyle.ScreenTitle).Says("RookiePathPanel/Walked").At(Anchor.Center);
        _Columns = this.Box("columns").Stretch();
        _Active = _Columns.Column(Gap);
        var head = _Active.Row(24).Sized(0, 116);
        var words = head.Column(6).Grow();
        _Title = words.Label("", TextStyle.Headline).Fitted();
        _Brief = words.Paragraph("", new TextStyle(18));
        BuildRoute(head.Row());
        ChallengeScroll = _Active.Scroll().Grow();
        ChallengeScroll.Content.AsColumn(Gap);
        _Reward = new StageRewardView(_Active);

        _Ahead = _Columns.Column(Gap).Along(Anchor.Right, AheadWidth);
        _Ahead.Row(across: Align.End).Sized(0, 40).Label("", TextStyle.Row, Palette.TextMid).Says("RookiePathPanel/Ahead");
        _NextStageRoot = _Ahead.Scroll().Grow().Content.AsColumn(Gap);
        // Stays last, because Refresh uses the texts, the route and the reward view made above.
        RefreshWithPath();
    }

    public ScrollView ChallengeScroll { get; }
    public Button ClaimRewardButton => _Reward.ClaimRewardButton;

    /// <inheritdoc cref="StageRewardView.LockClaimRewardButton"/>
    public Button LockClaimRewardButton => _Reward.LockClaimRewardButton;

    /// <summary>In the order in which they are shown.</summary>
    public IEnumerable<RookiePathChallengeWidget> Rows => _Rows.Where(row => row.Object.Active);

    public override void Refresh()
    {
        var stage = _RookiePathService.ActiveStage;
        _Columns.Shown(stage is not null);
        _Walked.Shown(stage is null);
        // The columns are hidden by now, so their old contents may stay as they are.
        if (stage is null)
            return;

        int index = _RookiePathService.IndexOf(stage.Id);
        _Title.Says(Constants.RookiePath.GetStageDescriptionKey(stage.Id));
        _Brief.Says("RookiePathPanel/Brief/" + stage.Id);
        // The place counts from 0 and is compared with the index of the active stage: with index
        // 3, the places 0, 1 and 2 are lit. A leg takes the colour of the node it leads to.
        foreach (var (place, (node, leg)) in _Route.Index())
        {
            node.IsLit = place < index;
            leg?.Color = node.IsLit ? Palette.Signal : Palette.Ink600;
        }

        var challenges = _RookiePathService.InOrderOfUrgency(stage, _ChallengeService);
        _Rows.ShowEach(challenges, () => new RookiePathChallengeWidget(ChallengeScroll.Content), (row, def) => row.Show(def));
        _Reward.Show(stage.Id);
        // Stages that are already claimed are left out here; the route still shows them.
        var ahead = _RookiePathService.RookiePathStages
            .Where(each => each != stage && !_RookiePathService.GetStageClaimed(each.Id))
            .ToList();
        _NextStages.ShowEach(ahead, () => new RookiePathNextStageWidget(_NextStageRoot), (widget, next) => widget.Show(next));
        _Ahead.Shown(ahead.Count > 0);
        // The active stage keeps 500 + 40 = 540 units free on its right for the stages ahead. With
        // none left the inset is 0 and it takes the full width.
        _Active.Stretch(new Insets(0, 0, ahead.Count > 0 ? AheadWidth + 40 : 0, 0));
    }

    void BuildRoute(IElement row)
    {
        foreach (var stage in _RookiePathService.RookiePathStages)
        {
            var leg = _Route.Count == 0 ? null : row.Plate(Palette.Ink600, Contour.Round).Sized(LegLength, 4);
            var node = new LevelHexagon(row, NodeSize).CatchingPointer().WithHint(Constants.RookiePath.GetStageDescriptionKey(stage.Id));
            node.Number.Value = _RookiePathService.IndexOf(stage.Id).ToRomanString();
            _Route.Add((node, leg));
        }
    }
}
