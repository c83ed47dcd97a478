namespace Zeph.Shell;

/// <summary>Menu navigation.</summary>
[NotBuilt]
public sealed class MenuNavigationService
{
    public void OnLoadPortTrigger() { }

    public void OnLoadMenu() { }
}
