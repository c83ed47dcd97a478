using Quill.EcsView;
using Vantor.Entities;
using Zeph.Lifecycle;
using Zeph.Models;

namespace Zeph.Presentation;

/// <summary>Blackens the models of a killed pawn, or of a weapon on one, and stops what turns on them.</summary>
public sealed class ScorchView : Component, IEntityView
{
    /// <summary>What the blast does at once, and the seconds in which the fires do the rest.</summary>
    const float Blast = 0.4f, Burnt = 0.72f, BurnSeconds = 20;

    readonly List<ModelView> _Models = [];
    Entity _Pawn;
    float _Scorch;

    public void InitializeView(World world, Entity entity)
    {
        _Pawn = world.Has<HealthData>(entity) ? entity : world.CarrierOf(entity);
        Show(0);
        _Models.Clear();
    }

    public void UpdateView(World world, Entity entity)
    {
        if (_Scorch >= Burnt || !world.Has<DeadTag>(_Pawn) || !VfxDeathView.WasKilled(world, _Pawn))
            return;
        if (_Models.Count == 0)
            Object.FindAll(_Models, Scope.Descendants, inactiveToo: true);
        Show(Maths.MoveTowards(_Scorch, Burnt, App.Clock.DeltaTime * (_Scorch < Blast ? 1 : (Burnt - Blast) / BurnSeconds)));
    }

    public void CleanUpView(World world, Entity entity) { }

    void Show(float scorch)
    {
        _Scorch = scorch;
        foreach (var model in _Models)
            (model.Scorch, model.IsPowered) = (scorch, scorch == 0);
    }
}
