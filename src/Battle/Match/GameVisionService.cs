using Zeph.Core;

namespace Zeph.Match;

/// <summary>What the local player sees in a battle: only what a view has reported.</summary>
public sealed class GameVisionService : IVisionService
{
    readonly HashSet<Entity> _Visible = [], _HiddenWeapons = [];

    public bool IsEntityVisible(Entity entity) => _Visible.Contains(entity);

    public void SetEntityVision(Entity entity, bool isVisible)
    {
        if (isVisible)
            _Visible.Add(entity);
        else
            _Visible.Remove(entity);
    }

    public void SetWeaponHide(Entity weapon) => _HiddenWeapons.Add(weapon);

    public bool IsWeaponHidden(Entity weapon) => _HiddenWeapons.Contains(weapon);
}
