using Quill.Rendering.Effects;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Ships;

/// <summary>The air that a submarine blows out to dive, the sea closing over it, and the water that it sheds as it comes up.</summary>
public sealed class SubmarineDiveView : ViewPart, IDiveSounds
{
    public required string _VentVFXName, _DiveVFXName, _RiseVFXName, _BubblesVFXName;

    /// <summary>The metres over which its effects are spread: half the beam, and half the length.</summary>
    public required Vector2 _Reach;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly List<AttachedParticleEffect> _Playing = [];
    AttachedParticleEffect? _Bubbles;
    bool _WasOrderedDown, _WasUnder;

    public required string DiveSFXName { get; init; }
    public required string RiseSFXName { get; init; }

    /// <summary>True while it is under water and meant to stay there.</summary>
    public bool Dive { get; private set; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        Dive = _WasOrderedDown = _WasUnder = false;
    }

    public override void UpdateView(World world, Entity entity)
    {
        bool isUnder = world.PositionOf(entity).Y < ShipDiveData.UnderWaterLevel;
        bool isOrderedDown = world.Get<ShipDiveData>(entity).Dive;
        bool isShown = _VisionService.IsEntityVisible(entity) && !world.Has<DeadTag>(entity);
        if (isShown && isOrderedDown && !_WasOrderedDown && !isUnder)
            Play(_VentVFXName);
        if (isShown && isOrderedDown && isUnder && !Dive)
            Play(_DiveVFXName);
        if (isShown && !isOrderedDown && !isUnder && _WasUnder)
            Play(_RiseVFXName);
        Dive = isUnder && isOrderedDown;
        _WasOrderedDown = isOrderedDown;
        _WasUnder = isUnder;

        if (isShown && isUnder)
        {
            // Blowing the tanks to come up makes far more bubbles than cruising does.
            _Bubbles ??= Play(_BubblesVFXName);
            _Bubbles.SetStrength(isOrderedDown ? 0.25f : 1);
        }
        else
        {
            _Bubbles?.Release();
            _Bubbles = null;
        }
    }

    public override void CleanUpView(World world, Entity entity)
    {
        ClearDiveEffect();
        base.CleanUpView(world, entity);
    }

    AttachedParticleEffect Play(string name)
    {
        var effect = _VisualEffectService.PlayOn(name, Transform);
        effect.Transform.LocalScale = _Reach.AtHeight(1);
        effect.OnComplete += _ => _Playing.Remove(effect);
        _Playing.Add(effect);
        return effect;
    }

    void ClearDiveEffect()
    {
        _Playing.ForEach(ViewExtensions.Release);
        _Playing.Clear();
        _Bubbles = null;
    }
}
