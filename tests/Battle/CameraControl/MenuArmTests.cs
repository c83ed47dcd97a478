/*
 * Runs the menu camera rigs without a battle stage and checks where the target ends up on the
 * screen. Open builds the container, the world, the rig and the switch service around a mode
 * provider; a test then tags an entity as the camera's target, initializes its view and calls Show
 * to update it and let the arm settle. The container is placed in the static ContainerHolder, so
 * Dispose has to put the previous one back or later tests would resolve from this one.
 */
using Quill.Signals;
using Vantor.Entities;
using VantorDI;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Hosting;
using Zeph.Rendering.Cameras;
using Zeph.Toolbox;
using Zeph.Weapons;

namespace Zeph.Tests.CameraControl;

/// <summary>The arms of the scenes without a match, where the screen and not the target chooses the mode.</summary>
public sealed class MenuArmTests : IDisposable
{
    readonly App _App = new();
    readonly Container _Container = new(), _Before = ContainerHolder.Container;
    readonly World _World = new();

    public void Dispose()
    {
        _App.Dispose();
        _World.Dispose();
        ContainerHolder.Container = _Before;
    }

    [Theory]
    [InlineData(CameraMode.HomeMenu, false)]
    [InlineData(CameraMode.ShopMenu, false)]
    [InlineData(CameraMode.WeaponMenu, false)]
    [InlineData(CameraMode.SatelliteMenu, false)]
    [InlineData(CameraMode.StartShipsGroup, true)]
    [InlineData(CameraMode.StartShipSelectedShip, true)]
    public void Every_screen_meets_its_target_from_the_start_angle_and_keeps_it_in_view(CameraMode mode, bool firstShip)
    {
        IDefaultCameraModeProvider screens = firstShip ? new StartShipDefaultCameraModeProvider() : new MenuDefaultCameraModeProvider();
        var main = Open(firstShip ? CameraConfig.Shipped.StartShip : CameraConfig.Shipped.Menu, screens);
        // The target is neither at the origin nor facing along zero, so a camera that ignored its
        // position or its turn of 90 degrees would fail.
        var root = new SceneObject("Shown");
        root.Transform.SetPose(new Vector3(30, 2, 10), Rotations.Euler(0, 90, 0));
        bool isSocket = mode is CameraMode.WeaponMenu;
        BaseCameraTargetView view = isSocket ? CameraTargets.AddSocket(root) : CameraTargets.AddStartShip(root, length: 20);
        var entity = _World.Create(new SocketCameraData { AngleX = 30, AngleY = 10 });
        _World.Add<CameraTargetTag>(entity);
        view.InitializeView(_World, entity);
        // Shown once before the mode is chosen. The change below then acts on a target already in
        // view, and the reset tag is what asks for the start angle again.
        Show(view);

        screens.SetDefaultCameraMode(mode);
        _World.Add<CameraTargetResetTag>(entity);
        Show(view);
        Assert.Equal(mode, _Container.Require<CameraSwitchService>().CurrentActiveArm!.ExtractKey().Mode);
        var port = CameraConfig.Shipped.PortViews.GetValueOrDefault(mode);
        // A socket takes its angle from its own entity, other targets from the port view of the
        // mode or, if that has none, from the menu's general view. The camera's heading adds the
        // target's 90, so a socket with 30 is seen along 120.
        float angle = isSocket ? 30 : port?.StartAngleX ?? CameraConfig.Shipped.MenuView.StartAngleX;
        Assert.Equal(0, Maths.DeltaAngle(90 + angle, main.Transform.Forward.Heading()), 0.5f);
        var seen = main.Camera.WorldToViewport(root.Transform.Position);
        // ShiftLeft is measured in half screen heights. Dividing by the aspect turns it into half
        // widths, and by 2 into a share of the viewport: a shift of 0.4 at an aspect of 2 would
        // put the target at 0.5 - 0.1 = 0.4.
        Assert.Equal(0.5f - (port?.ShiftLeft ?? 0) / main.Camera.Aspect / 2, seen.X, 0.02f);
        Assert.InRange(seen.Y, 0.15f, 0.6f);
    }

    [Theory]
    [InlineData(1920, 1080, 1920)]
    [InlineData(1280, 1024, 1440)]
    [InlineData(960, 1080, 1440)]
    public void A_window_of_any_shape_shows_the_whole_ship_beside_the_pane(float width, float height, float canvasWidth)
    {
        const float Pane = 664;

        // Set before the rig is built, so that the arms see the final shape of the window from the
        // start.
        _App.ScreenSize = new Vector2(width, height);
        var screens = new MenuDefaultCameraModeProvider();
        var main = Open(CameraConfig.Shipped.Menu, screens);
        var view = CameraTargets.AddStartShip(new SceneObject("Shown"), length: 20);
        var entity = _World.Create();
        _World.Add<CameraTargetTag>(entity);
        view.InitializeView(_World, entity);
        screens.SetDefaultCameraMode(CameraMode.InventoryMenu);
        Show(view);
        // The ship is 20 long and centred at the origin, so its ends lie at -10 and 10. The pane
        // covers the right side: on a canvas 1440 wide both ends must stay left of 1 - 664 / 1440,
        // about 0.54, and at 1920 left of about 0.65.
        foreach (float end in new[] { -10, 10 })
            Assert.InRange(main.Camera.WorldToViewport(new Vector3(0, 0, end)).X, 0, 1 - Pane / canvasWidth);
    }

    MainCamera Open(RigSettings rig, IDefaultCameraModeProvider screens)
    {
        // The holder and the current world are set first, since what is created below may look
        // things up there.
        ContainerHolder.Container = _Container;
        World.Current = _World;
        _Container.RegisterInstance(_Container).RegisterInstance(_World).RegisterInstance(new SignalBus()).RegisterInstance(screens);
        var switches = _Container.RegisterAndLoadService(new CameraSwitchService());
        var scene = new Template("Scene", () =>
        {
            var root = new SceneObject("Scene");
            // The main camera and the update point enter the container while the scene is being
            // built, ahead of the rig. The switch service is registered before the scene but
            // initialized only once the rig stands.
            _Container.RegisterInstance(new MainCamera(root)).RegisterInstance(root.Add(new CameraUpdatePoint()));
            CameraRig.Build(root, rig);
            return root;
        });
        scene.Instantiate();
        _Container.RegisterAndLoadService(new CameraArmUpdateService());
        switches.Initialize();
        return _Container.Require<MainCamera>();
    }

    void Show(BaseCameraTargetView view)
    {
        // A tag or mode changed by the caller reaches the arm through this update, after which 1.5
        // seconds let the movement end.
        view.UpdateView(_World, view.Entity);
        _App.RunFor(1.5);
    }
}
