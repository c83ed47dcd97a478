using Zeph.Profile.Tutorials;
using Zeph.Shell.Port;

namespace Zeph.Shell;

/// <summary>Draws rings on the Battle button for a new player.</summary>
[UnusedByGame]
public sealed class MenuToBattlePromptController() : PromptController<PortUIState>(Constants.Gestures.CircleClickHint, delay: 1.5f)
{
    [Dependency] readonly MainPanel _MainPanel = null!;

    protected override Button Target => _MainPanel.PlayButton;
}
