namespace Zeph.Core;

/// <summary>Says which entities the local player sees. The visibility views write it; effects and markers read it.</summary>
public interface IVisionService
{
    bool IsEntityVisible(Entity entity);

    void SetEntityVision(Entity entity, bool isVisible);

    /// <summary>Hides a weapon's own model for good.</summary>
    void SetWeaponHide(Entity weapon);

    bool IsWeaponHidden(Entity weapon);
}
