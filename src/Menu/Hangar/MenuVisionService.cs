using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Hangar;

/// <summary>In the menu everything is visible.</summary>
public sealed class MenuVisionService : IVisionService
{
    readonly HashSet<Entity> _HiddenWeapons = [];

    public bool IsEntityVisible(Entity entity) => true;

    public void SetEntityVision(Entity entity, bool isVisible) { }

    public void SetWeaponHide(Entity weapon) => _HiddenWeapons.Add(weapon);

    public bool IsWeaponHidden(Entity weapon) => _HiddenWeapons.Contains(weapon);
}
