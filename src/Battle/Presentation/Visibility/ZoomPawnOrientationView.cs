using Vantor.Drawing;
using Vantor.Entities;
using VantorDI;
using Zeph.Hud.Zooming;
using Zeph.Physics;
using Zeph.Toolbox;

namespace Zeph.Presentation.Visibility;

/// <summary>The hull and its heading arrow as the small panel shows them while the player zooms.</summary>
public sealed class ZoomPawnOrientationView : ViewPart
{
    public required MeshContainer _MeshContainer;
    public required SceneObject _OrientationViewRoot;
    public required Transform _OrientationScaleRoot;
    public required MeshRenderer _OrientationViewMeshFilter;
    public required ZoomPawnOrientationArrow _OrientationArrow;

    /// <summary>Hulls are drawn nearer to this length, in metres, as the intensity goes from 0 to 1.</summary>
    public float _ReferentLength = 18, _ScaleCorrectionIntensity = 1;

    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    Entity _EngineEntity, _RudderEntity;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        (_EngineEntity, _RudderEntity) = (default, default);
        if (_ZoomPawnOrientationService is null || _MeshContainer.Mesh is not { Bounds.Size.Z: > 0 and var length } hull)
            return;

        float scale = 1 + _ScaleCorrectionIntensity * (_ReferentLength / length - 1);
        _OrientationViewMeshFilter.Mesh = hull;
        _OrientationScaleRoot.LocalScale = new Vector3(scale);
        _OrientationArrow.Initialize(scale * length);
        if (world.TryGet(entity, out ShipControlsData controls))
            (_EngineEntity, _RudderEntity) = (controls.Engine, controls.Rudder);
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (_ZoomPawnOrientationService is null)
            return;
        _OrientationViewRoot.Active = _ZoomPawnOrientationService.ActiveZoomPawn == entity;
        UpdateOrientationView(world);
    }

    void UpdateOrientationView(World world)
    {
        if (world.TryGet(_EngineEntity, out Engine engine) && world.TryGet(_RudderEntity, out Rudder rudder))
            _OrientationArrow.SetValues(engine.MoveThrottle, rudder.CurrentRudderAngle);
    }
}
