namespace Zeph.Bundles;

/// <summary>Fetches the bundles of the player's ship and equipment.</summary>
[NotBuilt]
public sealed class LocalPlayerEquipService
{
    public void StartLoadPlayerEquip() { }

    public void Clean() { }
}
