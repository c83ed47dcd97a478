namespace Zeph.Tutorials;

/// <summary>Leads through the choice of the first ship.</summary>
[NotBuilt]
public sealed class StartShipTutorialService
{
    public void StartTutorial() { }
}
