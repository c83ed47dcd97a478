using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Presentation.Visibility;

/// <summary>Keeps the smoke of the ship or unit that the camera follows from blinding the player who has to aim past it.</summary>
public sealed class ClearSightView : ViewPart
{
    Camera? _Cleared;

    /// <summary>Metres beyond the pawn's middle within which smoke is thinned: as far as its own may drift.</summary>
    public float Drift { get; init; } = 30;

    public override void UpdateView(World world, Entity entity)
    {
        if (!world.Has<CameraTargetTag>(entity) || Camera.Main is not { } camera)
        {
            Release();
            return;
        }

        _Cleared = camera;
        camera.ClearSight = Vector3.Distance(camera.Transform.Position, Transform.Position) + Drift;
    }

    public override void CleanUpView(World world, Entity entity)
    {
        Release();
        base.CleanUpView(world, entity);
    }

    void Release()
    {
        _Cleared?.ClearSight = 0;
        _Cleared = null;
    }
}
