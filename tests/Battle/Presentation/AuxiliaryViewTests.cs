/*
 * Builds the sonar silhouette, the orientation arrow and the second camera by hand around a ship
 * spawned in a ViewRange, then checks what they show. The zoom service is made here and registered
 * in the range, so a test chooses the zoomed ship by setting ActiveZoomPawn on the very instance
 * that the container hands out. Camera and zoom changes are told by signals on the range's bus,
 * and views made by hand are initialised, and where needed updated, by the test itself.
 */
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Hud.Zooming;
using Zeph.Physics;
using Zeph.Presentation;
using Zeph.Presentation.Visibility;
using Zeph.Signals;

namespace Zeph.Tests.Presentation;

/// <summary>What the sonar picture and the panel beside the binoculars show of a real ship.</summary>
public sealed class AuxiliaryViewTests : IDisposable
{
    readonly App _App = new();
    readonly ZoomPawnOrientationService _Zoom = new();
    readonly ViewRange _Range;
    readonly Entity _Ship;

    public AuxiliaryViewTests()
    {
        _Range = new ViewRange(container => container.RegisterInstance(_Zoom));
        OceanAuthoring.Build([]);
        uint id = _Range.Spawn("tarrick");
        _App.RunFor(0.2f);
        _Ship = _Range.Find(id);
    }

    World World => _Range.World;
    SignalBus Bus => _Range.Get<SignalBus>();

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Theory]
    [InlineData(true, 0.5f)]
    [InlineData(false, 0.75f)]
    public void A_silhouette_shows_its_side_is_faint_while_followed_and_gone_when_dead(bool isAlly, float alpha)
    {
        byte team = World.Get<TeamData>(_Ship).TeamID;
        // The player changes sides, not the ship, and does so before the view is initialised.
        World.Singleton<LocalPlayerData>().Team = (byte)(isAlly ? team : team + 1);
        var silhouette = new SceneObject("Silhouette").Add(new MeshRenderer());
        new SceneObject("View").Add(new SonarVisibilityView { _Silhouette = silhouette.Object }).InitializeView(World, _Ship);
        Assert.Equal((alpha, LayerTable.NumberOf("Data Buffer")), (Alpha(), silhouette.Object.Layer));

        Bus.FireSignal(new ChangeCameraTargetFinishSignal(0, _Ship));
        Assert.Equal(0.25f, Alpha());
        _Range.Hit(_Ship, share: 1, Vector3.Zero);
        _App.RunFor(1);
        // The camera lets go of the ship, so that the 0 comes from her death and not from being
        // followed, which gives 0.25.
        Bus.FireSignal(new ChangeCameraTargetFinishSignal(0, default));
        Assert.Equal(0, Alpha());

        float Alpha() => silhouette.Values.GetFloat("_AlphaValue");
    }

    [Fact]
    public void The_zoomed_ships_arrow_points_astern_in_reverse()
    {
        var root = new SceneObject("Orientation");
        var shaft = root.AddPoint("Shaft", default);
        var view = new SceneObject("View").Add(new ZoomPawnOrientationView
        {
            _Hull = () => Meshes.Cube,
            _OrientationViewRoot = root,
            _OrientationScaleRoot = root.AddPoint("Scale", default),
            _OrientationViewMeshFilter = root.Add(new MeshRenderer()),
            _OrientationArrow = root.Add(new ZoomPawnOrientationArrow
            {
                _Bone0 = shaft, _Bone1 = root.AddPoint("Bend", default), _Bone2 = root.AddPoint("Head", default),
            }),
        });
        view.InitializeView(World, _Ship);
        view.UpdateView(World, _Ship);
        // No ship is zoomed yet, so the update must leave the panel hidden.
        Assert.False(root.Active);

        _Zoom.ActiveZoomPawn = _Ship;
        _Range.Steer(_Ship, -1);
        _App.RunFor(2);
        view.UpdateView(World, _Ship);
        // In reverse the shaft starts half the reference length behind the middle, on the negative
        // side of Z.
        Assert.Equal((true, -view._ReferentLength / 2), (root.Active, shaft.LocalPosition.Z));
    }

    [Fact]
    public void The_second_camera_shows_the_zoomed_ship_from_the_main_cameras_side()
    {
        var main = new SceneObject("Main");
        // The main camera stands on the +X side of the ship and looks back along X.
        main.Transform.SetPose(new Vector3(40, 0, 0), Rotations.Euler(0, -90, 0));
        var host = new SceneObject("Second", main);
        var second = host.Add(new ZoomPawnOrientationCamera { Camera = host.Add(new Camera()) });
        _App.Step();
        // Nothing is zoomed yet, so the second camera must not draw.
        Assert.False(second.Camera.Enabled);

        _Zoom.ActiveZoomPawn = _Ship;
        Bus.FireSignal(new ZoomPawnOrientationEnableSignal(true));
        _App.Step();
        var ship = _Range.ViewOf(_Ship).Transform.Position;
        // The camera belongs 15 away on the side of the main one and 1 below the ship's origin,
        // aimed at a point 2 above it. It therefore looks up by 3 over 15, about 11 degrees. Both
        // are measured from the ship's view, wherever she has drifted.
        Assert.InRange(Vector3.Distance(ship + new Vector3(15, -1, 0), host.Transform.Position), 0, 0.3f);
        Assert.InRange(Vectors.Angle(ship + 2 * Vectors.Up - host.Transform.Position, host.Transform.Forward), 0, 0.5f);
    }
}
