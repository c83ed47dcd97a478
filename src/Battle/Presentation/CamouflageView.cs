using Zeph.Core;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Models;

namespace Zeph.Presentation;

/// <summary>Paints the models of an entity's view in the camouflage of the ship that the entity belongs to.</summary>
/// <remarks>It must follow the part that builds a model for its entity, or it finds none to paint.</remarks>
public abstract class CamouflageView : ViewPart
{
    [Dependency] readonly CamouflageService? _CamouflageService;

    uint _ShipId;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _ShipId = world.TryGet(ShipOf(entity), out GameEntityId ship) ? ship.Id : 0;
        _SignalBus.Subscribe<RefreshCamouflageSignal>(OnRefresh, this);
        RefreshCamouflage();
    }

    protected abstract CamouflagePaint? GetCamouflageData(CamouflageItem camouflage);

    protected virtual void OnApplied(CamouflageItem? camouflage) { }

    /// <summary>Finds the ship of a weapon or unit through the groups and squadrons that own it.</summary>
    Entity ShipOf(Entity entity)
    {
        while (!entity.IsNull && !World.Has<MainPawnTag>(entity) && !World.Has<SatelliteTag>(entity))
            entity = World.OwnerOf(entity);
        return entity;
    }

    void OnRefresh(RefreshCamouflageSignal refresh)
    {
        if (refresh.ShipId == _ShipId)
            RefreshCamouflage();
    }

    void RefreshCamouflage()
    {
        var camouflage = CamouflageService.GetCamouflage(_CamouflageService?.GetShipCamouflage(_ShipId));
        var paint = camouflage is null ? null : GetCamouflageData(camouflage);
        foreach (var model in Object.FindAll<ModelView>(Scope.Descendants, inactiveToo: true))
        {
            // A weapon on this model has its own view.
            if (model.Object.Find<CamouflageView>(Scope.Ancestors, inactiveToo: true) == this)
                model.Camouflage = paint;
        }

        OnApplied(camouflage);
    }
}

public sealed class ShipCamouflageView : CamouflageView
{
    BaseCustomCamouflage? _Ornament;

    public override void UpdateView(World world, Entity entity) => _Ornament?.OnUpdateView();

    public override void CleanUpView(World world, Entity entity)
    {
        OnApplied(null);
        base.CleanUpView(world, entity);
    }

    protected override CamouflagePaint GetCamouflageData(CamouflageItem camouflage) => camouflage.Paint;

    protected override void OnApplied(CamouflageItem? camouflage)
    {
        _Ornament?.OnCleanUpView();
        _Ornament?.Object.Destroy();
        _Ornament = camouflage?.CustomCamouflageObj is { } path ? Templates.Get(path).Instantiate<BaseCustomCamouflage>(Object) : null;
        _Ornament?.RegisterView(Owner);
    }
}

public sealed class WeaponCamouflageView : CamouflageView
{
    protected override CamouflagePaint GetCamouflageData(CamouflageItem camouflage) => camouflage.WeaponPaint ?? camouflage.Paint;
}

/// <summary>For aircraft and landing craft, on their way or parked on deck.</summary>
public sealed class PawnCamouflageView : CamouflageView
{
    protected override CamouflagePaint? GetCamouflageData(CamouflageItem camouflage) => camouflage.PawnPaint;
}
