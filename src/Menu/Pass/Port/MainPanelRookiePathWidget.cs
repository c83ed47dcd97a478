/*
 * Shows the active rookie stage as a panel with its numeral, its progress and the number of
 * claimable rewards. Below these stands either the most urgent challenge or, once the stage is
 * completed, a gift line. Path signals mark the widget as stale, and Refresh reads the stage again
 * from the services.
 */
using Quill.Toolbox;
using TamberLib.Remote.ServerShared;
using Zeph.Pass.Parts;
using Zeph.Pass.Rookie;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Port;

/// <summary>The rookie path on the home screen: the stage, and the next thing to do in it.</summary>
public sealed class MainPanelRookiePathWidget : PassWidget
{
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;

    readonly PreviewPanel _Panel;
    readonly BattlePassQuestPreviewWidget _QuestPreview;
    readonly RectTransform _StagePreview;

    public MainPanelRookiePathWidget(IElement parent) : base(parent)
    {
        _Panel = new PreviewPanel(this.AsColumn(), "rookie path");
        _Panel.Title.Says("RookiePathPanel/Title");
        _QuestPreview = new BattlePassQuestPreviewWidget(_Panel);
        _StagePreview = _Panel.Row(12).Sized(0, 40);
        _StagePreview.Icon("gift", 26, Palette.Signal);
        _StagePreview.Label("", TextStyle.Label, Palette.Signal).Says("RookiePathPanel/Stage/Completed");
        RefreshWithPath();
    }

    public Button MainButton => _Panel.Button;

    public override void Refresh()
    {
        // Without an active stage the panel keeps what it showed last; hiding it is not done here.
        if (_RookiePathService.ActiveStage is not { } stage)
            return;
        bool isCompleted = _RookiePathService.GetStageCompleted(stage.Id);
        _Panel.Note.Says(Constants.RookiePath.StageKey, _RookiePathService.IndexOf(stage.Id).ToRomanString());
        _Panel.Count.SaysProgress(_RookiePathService.GetChallengeStageProgress(stage.Id), stage.Challenges.Count);
        _Panel.Badge.Count = _RookiePathService.CountClaimable(_ChallengeService);
        _StagePreview.Shown(isCompleted);
        // Show runs even when the preview is hidden, so the ordered list needs at least one
        // challenge for a completed stage as well.
        _QuestPreview.Shown(!isCompleted).Show(_RookiePathService.InOrderOfUrgency(stage, _ChallengeService)[0]);
    }
}
