using Zeph.Air;
using Zeph.Presentation.Visibility;

namespace Zeph.Presentation.Aircraft;

/// <summary>Hides an airplane that is unseen or still waits below deck, and a drone that has burst on a ship.</summary>
public sealed class AirplaneVisibilityView : VisibilityView
{
    protected override bool CheckVisible(World world, Entity entity)
    {
        var state = world.Get<AirplaneVisibilityViewData>(entity);
        bool isOut = !state.IsKamikazeLocalHitTag && (!state.IsTakeOffEnabled || state.IsSetOnStart);
        bool isVisible = base.CheckVisible(world, entity) && isOut;

        // Its weapons and its sound depend on this.
        VisionService.SetEntityVision(entity, isVisible);
        return isVisible;
    }
}
