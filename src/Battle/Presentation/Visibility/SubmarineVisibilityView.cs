using Vantor.Entities;
using VantorDI;
using Zeph.Hud.Zooming;

namespace Zeph.Presentation.Visibility;

/// <summary>Takes a dived boat out of the player's own zoomed view, where only her screw and sail would be seen.</summary>
public sealed class SubmarineVisibilityView : VisibilityView
{
    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    protected override bool CheckVisible(World world, Entity entity) =>
        base.CheckVisible(world, entity) && _ZoomPawnOrientationService?.LooksThrough(world, entity) != true;
}
