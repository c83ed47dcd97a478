using Quill.Rendering.Effects;
using Zeph.Lifecycle;
using Zeph.Presentation.VFX;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Mounts;

/// <summary>Plays effects when its weapon fires. Effects that still play when the weapon is removed finish where they are.</summary>
public abstract class BaseVFXShootView : ViewPart
{
    [Dependency] readonly FilteredVisualEffectService _FilteredVisualEffectService = null!;

    readonly HashSet<VisualEffect> _VisualEffects = [];

    /// <summary>This frame's shots; their effects start once everything has moved.</summary>
    readonly Queue<ShootSignal> _Shots = new();

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SignalBus.Subscribe<ShootSignal>(QueueShot, this);
        InitOverrideData(world, entity);
    }

    public override void UpdateView(World world, Entity entity)
    {
        while (_Shots.TryDequeue(out var shot))
            OnShoot(shot);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        base.CleanUpView(world, entity);
        foreach (var effect in _VisualEffects)
        {
            effect.OnComplete -= Forget;
            effect.Object.Get<AttachmentController>()?.ClearTarget();
        }

        _VisualEffects.Clear();
        _Shots.Clear();
    }

    /// <summary>Takes over the effects of the item that the weapon fires as, when it only borrows this model.</summary>
    protected abstract void InitOverrideData(World world, Entity entity);

    protected abstract void OnShoot(ShootSignal signal);

    protected virtual void PlayVFX(
        string vfxName, Transform? attacherTarget, Vector3 position, Quaternion rotation, Vector3 offset, float scale = 1)
    {
        if (_FilteredVisualEffectService.GetEffect(vfxName, position) is not { } effect)
            return;

        effect.Transform.SetPose(position, rotation);
        effect.Transform.LocalScale = new Vector3(scale);
        InheriteVelocity.SetStartVelocity(effect, World.VelocityOf(World.CarrierOf(Owner)));
        if (attacherTarget is not null)
            effect.Object.Get<AttachmentController>()?.SetTarget(attacherTarget, offset, setParent: false, ignoreRotation: true);
        _VisualEffects.Add(effect);
        effect.OnComplete += Forget;
        effect.Play();
    }

    /// <summary>Receives the shots of all weapons.</summary>
    void QueueShot(ShootSignal shot)
    {
        if (shot.Entity == Owner)
            _Shots.Enqueue(shot);
    }

    void Forget(VisualEffect effect) => _VisualEffects.Remove(effect);
}
