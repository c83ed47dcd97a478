using Vantor.Interface;
using VantorDI;
using Zeph.Contexts;
using Zeph.UI;

namespace Zeph.Hud.Menus;

/// <summary>Makes the button on its object lead back to the port, once.</summary>
public sealed class ExitButton : ScreenWidget
{
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;

    Button Button => Object.Get<Button>()!;

    protected override void OnCreated()
    {
        Connect(ContainerHolder.Container);
        Button.Clicked += Exit;
    }

    void Exit()
    {
        Button.Clicked -= Exit;
        _SwitchContextService.ReturnToPort();
    }
}
