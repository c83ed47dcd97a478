using Zeph.Hud.Zooming;
using Zeph.Lifecycle;

namespace Zeph.Presentation.Visibility;

/// <summary>Shows a weapon together with its carrier, unless a built-in model stands in its place.</summary>
public sealed class WeaponVisibilityView : VisibilityView
{
    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    Entity _EntityToCheck;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _EntityToCheck = world.CarrierOf(entity);
    }

    protected override bool CheckVisible(World world, Entity entity) =>
        !VisionService.IsWeaponHidden(entity) && VisionService.IsEntityVisible(_EntityToCheck)
        && _ZoomPawnOrientationService?.LooksThrough(_EntityToCheck) != true;
}
