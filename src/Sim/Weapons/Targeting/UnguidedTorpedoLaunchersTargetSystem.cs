/*
 * Each update copies only the target from the group, then places the aim position TargetOffset
 * along the crosshair's direction from the pawn. That position does not depend on the target, so
 * the tubes have one even when the target is null.
 */
namespace Zeph.Weapons.Targeting;

/// <summary>Torpedo tubes take their group's target, but aim along their pawn's sector crosshair.</summary>
public sealed class UnguidedTorpedoLaunchersTargetSystem : EntitySystem
{
    static readonly Query _Tubes = Query.All<UnguidedTorpedoLauncherTag, OwnerData, TargetData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var tubes in World.Each(_Tubes))
        {
            var pawn = World.CarrierOf(tubes);
            var crosshair = World.SectorCrosshairOf(pawn);
            ref var aim = ref World.Get<TargetData>(tubes);
            aim.Target = World.Get<TargetData>(World.OwnerOf(tubes)).Target;
            aim.TargetPosition = World.Get<TransformData>(pawn).Position + crosshair.Direction * crosshair.TargetOffset;
        }
    }
}
