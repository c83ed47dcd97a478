namespace Zeph.Hangar;

/// <summary>Makes and fills item cards.</summary>
[NotBuilt]
public sealed class ItemCardViewService
{
    public void WarmUp() { }

    public void EnableDeferredSetup(bool enabled) { }

    public void ClearDeferredSetupQueue() { }
}
