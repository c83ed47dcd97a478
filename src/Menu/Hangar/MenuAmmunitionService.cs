using Vantor.Entities;
using Zeph.Core;
using Zeph.Weapons;

namespace Zeph.Hangar;

/// <summary>In the port no weapon runs out.</summary>
public sealed class MenuAmmunitionService : IAmmunitionService
{
    [Dependency] readonly World _World = null!;

    public void UpdateWeapon(Entity weapon)
    {
        if (_World.Has<GameEntityId>(weapon))
            _World.Get<AmmunitionData>(weapon) = new() { AmmunitionCount = -1, Infinity = true };
    }
}
