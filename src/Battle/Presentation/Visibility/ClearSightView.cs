using Vantor.Drawing;
using Zeph.Core;
using Zeph.Hud.Zooming;

namespace Zeph.Presentation.Visibility;

/// <summary>
/// Keeps the smoke of the ship or unit that the camera follows from blinding the player who has to aim past it. A zoomed view goes
/// through the ship, and through all that burns and splashes on her.
/// </summary>
public sealed class ClearSightView : ViewPart
{
    /// <summary>Metres ahead of the bow to which her spray and the smoke of her guns reach.</summary>
    const float Margin = 6;

    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    Camera? _Cleared;

    /// <summary>Metres beyond the pawn's middle within which smoke is thinned: as far as its own may drift.</summary>
    public float Drift { get; init; } = 30;

    /// <summary>Metres from the pawn's middle to its bow.</summary>
    public float HalfLength { get; init; }

    public override void UpdateView(World world, Entity entity)
    {
        if (!world.Has<CameraTargetTag>(entity) || Camera.Main is not { } camera)
        {
            Release();
            return;
        }

        _Cleared = camera;
        float distance = Vector3.Distance(camera.Transform.Position, Transform.Position);
        camera.ClearSight = distance + Drift;
        camera.EffectsBeyond = _ZoomPawnOrientationService?.LooksThrough(entity) == true ? distance + HalfLength + Margin : 0;
    }

    public override void CleanUpView(World world, Entity entity)
    {
        Release();
        base.CleanUpView(world, entity);
    }

    void Release()
    {
        _Cleared?.ClearSight = 0;
        _Cleared?.EffectsBeyond = 0;
        _Cleared = null;
    }
}
