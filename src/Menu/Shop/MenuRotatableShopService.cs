using Quill.Services;
using Quill.Toolbox;
using VantorDI;

namespace Zeph.Shop;

/// <summary>Turns the daily shop when its time has come, for as long as the player is in port.</summary>
public sealed class MenuRotatableShopService : ILoadableService, IUnloadableService
{
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;

    readonly Alarm _Rotation = new();

    public void Load() => TryToRotate();

    public void Unload() => _Rotation.Stop();

    void TryToRotate()
    {
        _RotatableShopService.TryFreeRotate();

        // Asked for anew in each frame, since a paid rotation moves the moment: to an earlier one if the clock has been set back before.
        _Rotation.SetFor(now => now > _RotatableShopService.NextRotation, TryToRotate);
    }
}
