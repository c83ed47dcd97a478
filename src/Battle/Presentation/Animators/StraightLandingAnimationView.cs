using Zeph.Air;

namespace Zeph.Presentation.Animators;

/// <summary>Opens a ship's ramp while it could land its craft.</summary>
public sealed class StraightLandingAnimationView : AnimationView
{
    public const string Landing = nameof(Landing);

    public override void UpdateView(World world, Entity entity) =>
        Animator?.SetBool(Landing, world.TryGet(entity, out StraightLandingSectorData sector) && sector.IsLandingPossible);
}
