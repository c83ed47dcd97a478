using Zeph.Contexts;
using Zeph.UI;

namespace Zeph.Hud.Menus;

/// <summary>Makes the button on its object lead back to the port.</summary>
public sealed class ExitButton : ScreenWidget
{
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;

    protected override void OnFirstFrame()
    {
        Connect();
        Object.Require<Button>().Clicked += () => _SwitchContextService.ReturnToPort();
    }
}
