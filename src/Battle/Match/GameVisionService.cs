using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Match;

/// <summary>What the local player sees in a battle: nothing that no view has reported.</summary>
public sealed class GameVisionService : IVisionService
{
    readonly Dictionary<Entity, bool> _VisionState = [];
    readonly HashSet<Entity> _HiddenWeapons = [];

    public bool IsEntityVisible(Entity entity) => _VisionState.GetValueOrDefault(entity);

    public void SetEntityVision(Entity entity, bool isVisible) => _VisionState[entity] = isVisible;

    public void SetWeaponHide(Entity weapon) => _HiddenWeapons.Add(weapon);

    public bool IsWeaponHidden(Entity weapon) => _HiddenWeapons.Contains(weapon);
}
