using Zeph.Events.Roulettes;
using Zeph.Pass;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Tutorials.Soft;

public sealed class GoToBattleSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MainPanel _MainPanel = null!;

    protected override IElement Control => _MainPanel.PlayButton;
}

public sealed class GoToItemShopSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuSwitcherPanel _Switcher = null!;

    protected override IElement Control => _Switcher.TabSwitcher["ItemShop"];
}

public sealed class GoToShipManagementSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuSwitcherPanel _Switcher = null!;

    protected override IElement Control => _Switcher.TabSwitcher["ShipChoose"];
}

public sealed class GoToRookiePathSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;

    protected override IElement? Control => _MenuRookiePathService.PortWidget?.MainButton;
}

public sealed class ClickBattlePassWidgetSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuBattlePassService _MenuBattlePassService = null!;

    protected override IElement? Control => _MenuBattlePassService.PortWidget?.MainButton;
}

public sealed class ClickRouletteWidgetSoftTutorialStep : SimpleSoftTutorialHintStep<PortUIState>
{
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;

    protected override IElement Control => _MenuDropRouletteService.PreviewWidget.Button;
}
