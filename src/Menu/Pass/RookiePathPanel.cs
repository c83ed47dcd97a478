using Vantor.Interface;
using Zeph.Localization;
using Zeph.Pass.Parts;
using Zeph.Pass.Rookie;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Pass;

/// <summary>The screen of the rookie path.</summary>
public sealed class RookiePathPanel : MenuPanel
{
    public RookieStageView Stage { get; private set; } = null!;

    protected override void Build(RectTransform body)
    {
        body.Label("", TextStyle.ScreenTitle).Says("RookiePathPanel/Title").At(Anchor.TopLeft, HeaderPanel.TitleLeft, 24).Sized(0, 56);
        Stage = PassWidget.Build<RookieStageView>(body).Stretch(BetweenBars);
    }

    protected override void OnShown() => Stage.Refresh();
}
