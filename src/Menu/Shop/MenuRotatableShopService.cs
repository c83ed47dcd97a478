using Quill.Services;
using Quill.Toolbox;

namespace Zeph.Shop;

/// <summary>Rotates the daily shop on time while the player is in port.</summary>
public sealed class MenuRotatableShopService : ILoadableService, IUnloadableService
{
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;

    readonly Alarm _Rotation = new();

    public void Load() => TryToRotate();

    public void Unload() => _Rotation.Stop();

    void TryToRotate()
    {
        _RotatableShopService.TryFreeRotate();

        // Reads the time in every frame, since a paid rotation changes it, even to an earlier one if the clock was set back before.
        _Rotation.SetFor(now => now > _RotatableShopService.NextRotation, TryToRotate);
    }
}
