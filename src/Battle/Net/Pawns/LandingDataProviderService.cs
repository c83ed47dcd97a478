using Zeph.Air;
using Zeph.Core;

namespace Zeph.Net.Pawns;

/// <summary>Whether the unit that the player controls has a landing selected, and which zone that can reach now.</summary>
public sealed class LandingDataProviderService
{
    [Dependency] readonly LocalPlayerControlProvider _LocalPlayerControl = null!;
    [Dependency] readonly PawnSelectedWeaponSocketService _PawnSelectedWeaponSocketService = null!;
    [Dependency] readonly World _World = null!;

    public bool LandingPossibleForCurrentControlledEntity => !SelectedLanding.IsNull;

    /// <summary>The selected weapon group if it is one that lands, else the null entity.</summary>
    public Entity SelectedLanding =>
        _LocalPlayerControl.TryGetLocalControlEntity(out var unit)
        && !_World.Has<OnLandingTask>(unit)
        && _PawnSelectedWeaponSocketService.TryGetSelectedWeaponSocket(_World.Get<GameEntityId>(unit).Id, out var group)
        && _World.Has<ActiveLandingZoneData>(group)
            ? group
            : Entity.Null;

    public int GetActiveZoneId() =>
        _World.TryGet(SelectedLanding, out ActiveLandingZoneData zone) ? zone.ActiveZoneId : ActiveLandingZoneData.NoZone;
}
