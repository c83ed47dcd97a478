using Quill.EcsView;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Presentation.Ships;

namespace Zeph.Presentation;

/// <summary>
/// Blackens the models of a killed pawn, or of a weapon on one, and stops their moving parts. Until then, a weapon is blackened by soot
/// from the wounds of its ship.
/// </summary>
public sealed class ScorchView : ViewPart
{
    /// <summary>The blackening by the blast itself, the final blackening, and the seconds in which the fires do the rest.</summary>
    const float Blast = 0.4f, Burnt = 0.72f, BurnSeconds = 20;

    /// <summary>The most that wounds blacken a weapon, and the step in which that changes.</summary>
    const float MaxSoot = 0.75f, SootStep = 0.02f;

    [Dependency] readonly ECSViewService _ECSViewService = null!;

    readonly List<ModelView> _Models = [];
    Entity _Pawn;
    EntityView? _PawnView;
    WoundsView? _Wounds;
    int _SootRevision;
    float _Scorch;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Pawn = world.Has<HealthData>(entity) ? entity : world.CarrierOf(entity);
        _PawnView = null;
        _Wounds = null;
        Show(0, isDead: false);
        _Models.Clear();
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (world.Has<DeadTag>(_Pawn) && VfxDeathView.WasKilled(world, _Pawn))
        {
            float aSecond = _Scorch < Blast ? 1 : (Burnt - Blast) / BurnSeconds;
            if (_Scorch < Burnt)
                Show(Maths.MoveTowards(_Scorch, Burnt, App.Clock.DeltaTime * aSecond), isDead: true);
            return;
        }

        if (_Pawn != entity)
            FollowSoot();
    }

    void FollowSoot()
    {
        var view = _ECSViewService.GetEntityView(_Pawn);
        if (view != _PawnView)
        {
            _PawnView = view;
            _Wounds = view?.Object.Get<WoundsView>();
            _SootRevision = 0;
        }

        if (_Wounds is null || _Wounds.SootRevision == _SootRevision)
            return;
        _SootRevision = _Wounds.SootRevision;
        float soot = MaxSoot * _Wounds.SootAt(Transform.Position);
        if (MathF.Abs(soot - _Scorch) > SootStep)
            Show(soot, isDead: false);
    }

    void Show(float scorch, bool isDead)
    {
        _Scorch = scorch;
        if (_Models.Count == 0)
            Object.FindAll(_Models, Scope.Descendants, inactiveToo: true);
        foreach (var model in _Models)
        {
            model.Scorch = scorch;
            model.IsPowered = !isDead;
        }
    }
}
