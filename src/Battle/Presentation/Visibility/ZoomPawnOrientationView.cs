using Vantor.Drawing;
using Zeph.Hud.Zooming;
using Zeph.Physics;

namespace Zeph.Presentation.Visibility;

/// <summary>The hull and its heading arrow as the small panel shows them while the player zooms.</summary>
public sealed class ZoomPawnOrientationView : ViewPart
{
    /// <summary>Returns null until the ship's model has been built.</summary>
    public required Func<Mesh?> _Hull;

    public required SceneObject _OrientationViewRoot;
    public required Transform _OrientationScaleRoot;
    public required MeshRenderer _OrientationViewMeshFilter;
    public required ZoomPawnOrientationArrow _OrientationArrow;

    /// <summary>Hulls are drawn closer to this length, in metres, as the intensity goes from 0 to 1.</summary>
    public float _ReferentLength = 18, _ScaleCorrectionIntensity = 1;

    [Dependency] readonly ZoomPawnOrientationService? _ZoomPawnOrientationService;

    public override void UpdateView(World world, Entity entity)
    {
        _OrientationViewRoot.Active = _ZoomPawnOrientationService?.ActiveZoomPawn == entity;
        if (!_OrientationViewRoot.Active)
            return;
        if (_OrientationViewMeshFilter.Mesh is null)
            TakeHull();
        if (_OrientationViewMeshFilter.Mesh is null || !world.TryGet(entity, out ShipControlsData controls))
            return;
        if (world.TryGet(controls.Engine, out Engine engine) && world.TryGet(controls.Rudder, out Rudder rudder))
            _OrientationArrow.SetValues(engine.MoveThrottle, rudder.CurrentRudderAngle);
    }

    void TakeHull()
    {
        if (_Hull() is not { Bounds.Size.Z: > 0 and var length } hull)
            return;
        float scale = 1 + _ScaleCorrectionIntensity * (_ReferentLength / length - 1);
        _OrientationViewMeshFilter.Mesh = hull;
        _OrientationScaleRoot.LocalScale = new Vector3(scale);
        _OrientationArrow.Initialize(scale * length);
    }
}
