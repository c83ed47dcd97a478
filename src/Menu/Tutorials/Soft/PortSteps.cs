using Zeph.Events.Roulettes;
using Zeph.Pass;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Tutorials.Soft;

public sealed class GoToBattleSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MainPanel _Panel = null!;

    protected override IElement Control => _Panel.PlayButton;
}

public sealed class GoToItemShopSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuSwitcherPanel _Panel = null!;

    protected override IElement Control => _Panel.TabSwitcher["ItemShop"];
}

public sealed class GoToShipManagementSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuSwitcherPanel _Panel = null!;

    protected override IElement Control => _Panel.TabSwitcher["ShipChoose"];
}

public sealed class GoToRookiePathSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuRookiePathService _Path = null!;

    protected override IElement? Control => _Path.PortWidget?.MainButton;
}

public sealed class ClickBattlePassWidgetSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuBattlePassService _Pass = null!;

    protected override IElement? Control => _Pass.PortWidget?.MainButton;
}

public sealed class ClickRouletteWidgetSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuDropRouletteService _Roulette = null!;

    protected override IElement Control => _Roulette.PreviewWidget.Button;
}
