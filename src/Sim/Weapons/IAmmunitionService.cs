namespace Zeph.Weapons;

/// <summary>Keeps the count of ammunition.</summary>
public interface IAmmunitionService
{
    /// <summary>Fills the <see cref="AmmunitionData"/> of a weapon, launcher or ability.</summary>
    void UpdateWeapon(Entity weapon);
}
