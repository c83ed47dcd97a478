using System.Runtime.InteropServices;
using Quill.Rendering.Effects;
using Zeph.Abilities.Kinds;
using Zeph.Core;
using Zeph.Lifecycle;

namespace Zeph.Presentation.SmokeScreens;

/// <summary>Shows a smoke screen in two layers: one body that hides what the puffs hide, and billows on some of them.</summary>
[ExecutionOrder(10000)]
public sealed class SmokeView : ViewPart
{
    public required SmokeShapeView _SmokeShapeView;

    /// <summary>One puff in this many has billows.</summary>
    public int _GapCount = 4;

    /// <summary>
    /// One puff in this many is a point of the body, which can have few. They are close enough for the last one to cover the bow.
    /// </summary>
    public int _ShapeGapCount = 2;

    public float _ShapeDamping = 5;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;

    /// <summary>The puffs whose billows have been started. Billows last as long as their puff and end on their own.</summary>
    readonly HashSet<Entity> _SubSmokes = [];
    readonly List<Vector4> _Positions = [];
    ShapePositionsController? _Shape;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Shape = new ShapePositionsController(_ShapeDamping);
        _SmokeShapeView.SetRadius(world.Get<BaseSmoke>(entity).SubSmokeSize);
    }

    public override void UpdateView(World world, Entity entity)
    {
        var puffs = world.Buffer<SubSmokeElement>(entity);
        foreach (var puff in puffs)
        {
            if (!world.TryGet(puff.Value, out TransformData pose))
                continue;

            if (puff.ForceFullRadius || puff.Index % _ShapeGapCount == 0)
                _Shape!.TryAddPosition(puff.Value, pose.Position, radius: puff.ForceFullRadius ? 1 : 0, forceUpdate: false);
            if ((puff.ForceSubSmokeEnable || puff.Index % _GapCount == 0) && _SubSmokes.Add(puff.Value))
                AddSubView(puff.Value, pose.Position);
        }

        var ship = world.OwnerOf(entity);
        if (!puffs.IsEmpty && !world.Has<SmokeAbilityDisabledTag>(entity) && world.TryGet(ship, out WorldMatrix place))
            _Shape!.TryAddPosition(ship, place.Position, radius: 0, forceUpdate: true);
        _Shape!.GetPositions(_Positions);
        _SmokeShapeView.SetPositions(CollectionsMarshal.AsSpan(_Positions));
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _SubSmokes.Clear();
        _Shape = null;
        base.CleanUpView(world, entity);
    }

    protected override void OnLateFrame() => _Shape?.Update(App.Clock.DeltaTime);

    void AddSubView(Entity puff, Vector3 position)
    {
        var billows = _VisualEffectService.GetEffect<SmokeParticleEffect>(SmokeParticleEffect.Name);
        billows.Transform.Position = position;
        billows.SetEffect(World.Get<LifeTimeData>(puff).LifeTime);
        billows.Play();
    }
}
