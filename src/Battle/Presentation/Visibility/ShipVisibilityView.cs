using Zeph.Hud.Zooming;

namespace Zeph.Presentation.Visibility;

/// <summary>Removes the player's own ship from their zoomed view, which her masts and bridge would fill.</summary>
public sealed class ShipVisibilityView : VisibilityView
{
    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    protected override bool CheckVisible(World world, Entity entity) =>
        base.CheckVisible(world, entity) && _ZoomPawnOrientationService?.LooksThrough(entity) != true;
}
