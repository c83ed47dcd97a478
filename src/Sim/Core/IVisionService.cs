namespace Zeph.Core;

/// <summary>Says which entities the local player sees.</summary>
[NotBuilt]
public interface IVisionService
{
    /// <summary>The weapon's own model is never to be shown: the hull has one built in.</summary>
    void SetWeaponHide(Entity weapon) { }
}
