using Quill.Services;
using Quill.Toolbox;
using TamberLib.Backend;
using VantorDI;

namespace Zeph.Shop;

/// <summary>Turns the daily shop when its time has come, for as long as the player is in port.</summary>
public sealed class MenuRotatableShopService : ILoadableService, IUnloadableService
{
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly VantorEventProvider _Events = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    Alarm Alarm => field ??= new Alarm(_Events, _SharedTime);

    public void Load() => TryToRotate();

    public void Unload() => Alarm.Stop();

    void TryToRotate()
    {
        _RotatableShopService.TryFreeRotate();

        // A paid rotation moves the moment, and the call that then comes too early only sets the alarm again.
        Alarm.Set(_RotatableShopService.NextRotation, TryToRotate);
    }
}
