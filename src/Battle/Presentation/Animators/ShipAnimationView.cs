/*
 * Writes the rudder's deflection to the animator in each update, and switches the animator, the
 * rotating transforms and the models' power together. They go on when the view is initialized and
 * off when a DeadSignal names this view's owner.
 */
using Quill.Rendering.Effects;
using Zeph.Models;
using Zeph.Physics;

namespace Zeph.Presentation.Animators;

/// <summary>Shows the helm on a ship's rudders, and stops all that turns when it dies.</summary>
public class ShipAnimationView : AnimationView
{
    public const string HorizontalRudderAngle = nameof(HorizontalRudderAngle);

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        // A view that is initialized again after a death would otherwise keep its parts stopped.
        SetMoving(true);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        // A maximum of zero is skipped, as it cannot be divided by. The sign is reversed: 15 of 30
        // degrees gives -0.5.
        if (world.TryGet(entity, out ShipTrailViewData ship) && ship.MaxRudderAngle > 0)
            Animator?.SetFloat(HorizontalRudderAngle, -ship.CurrentRudderAngle / ship.MaxRudderAngle);
    }

    protected virtual void OnDead(DeadSignal signal)
    {
        if (signal.Entity == Owner)
            SetMoving(false);
    }

    void SetMoving(bool moves)
    {
        Animator?.Enabled = moves;
        foreach (var rotation in Object.FindAll<SimpleRotationTransform>(Scope.Descendants, inactiveToo: true))
            rotation.Enabled = moves;
        foreach (var model in Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true))
            model.IsPowered = moves;
    }
}
