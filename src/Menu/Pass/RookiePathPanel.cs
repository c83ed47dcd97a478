/*
 * Puts a title and a RookieStageView into a menu panel and refreshes that view whenever the panel
 * is shown; Stage is null until Build has run.
 */
using Zeph.Pass.Rookie;
using Zeph.Shell;
using Zeph.Shell.Header;

namespace Zeph.Pass;

public sealed class RookiePathUIState()
    : UIState(typeof(HeaderPanel), typeof(RookiePathPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

public sealed class RookiePathPanel : MenuPanel
{
    public RookieStageView Stage { get; private set; } = null!;

    protected override void Build(RectTransform body)
    {
        OwnTitle(body).Says("RookiePathPanel/Title");
        Stage = new RookieStageView(body).Stretch(BetweenBars);
    }

    protected override void OnShown() => Stage.Refresh();
}
