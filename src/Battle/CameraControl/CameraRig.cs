/*
 * Builds the scene objects for following targets from a scene's RigSettings. Build makes the input
 * surface and the fade once, then calls BuildArm as often as each entry's Count says. BuildArm
 * nests the transforms, puts a camera at the innermost one, adds the processors and mounts the arm
 * that NewArm picks for the mode. The cameras start disabled, so nothing built here shows a view
 * until an arm is made active.
 */
using Vantor.Drawing.Rigs;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Builds what a scene needs besides its main camera to follow targets: the surface for drag and zoom, the fade and the arms.
/// </summary>
public static class CameraRig
{
    /// <summary>Below every other canvas, so that it only gets the input that they leave.</summary>
    const int InputOrder = -10;

    /// <param name="groundHeight">The land that the camera must stay out of.</param>
    /// <param name="skyline">That land with its buildings, behind which the camera must not stand.</param>
    public static SceneObject Build(
        SceneObject parent, RigSettings rig, Func<Vector2, float>? groundHeight = null, Func<Vector2, float>? skyline = null)
    {
        var config = CameraConfig.Shipped;
        var root = new SceneObject("CameraRig", parent);
        var surface = Ui.Screen("CameraInput", InputOrder, root).Box("surface").Stretch();
        surface.Add(new OnScreenDragInput());
        surface.Add(new OnZoomInput());
        new FadeBlend(root, config.Fade);

        // Two arms of one mode let the view blend between two targets, since each has its own
        // camera and its own CameraClearance. A Count of 0 builds none. Without a skyline the bare
        // ground height serves for both, and with neither the clearance gets null twice.
        foreach (var arm in rig.Arms)
        {
            for (int i = 0; i < arm.Count; i++)
                BuildArm(root, arm, rig, new CameraClearance(config.Clearance, groundHeight, skyline ?? groundHeight), config);
        }

        return root;
    }

    /// <summary>
    /// Nests host, elevation, planar offset, angled offset and camera in that order, so that each
    /// transform acts on all those inside it and the elevation can change without touching the
    /// fixed tilt.
    /// </summary>
    static void BuildArm(SceneObject root, ArmSettings arm, RigSettings rig, CameraClearance clearance, CameraConfig config)
    {
        var host = new SceneObject(arm.Mode + "Arm", root);
        var elevation = new SceneObject("ElevationArm", host);
        var planar = new SceneObject("PlanarOffsetArm", elevation);
        var angled = new SceneObject("AngledOffsetArm", planar);
        var eye = new SceneObject("Camera", angled);
        // The arm's own tilt wins, even when it is 0; only null takes the scene's.
        planar.Transform.LocalEuler = new Vector3(arm.Tilt ?? rig.Tilt, 0, 0);
        var camera = eye.Add(new RigCamera { Priority = 1, Enabled = false });
        eye.Add(new BlendSettingsView { FadeAvailable = arm.FadeAvailable });

        // Added in the order of the settings, which is the order in which they act, and before
        // Mount, so that the host is complete when the arm takes it over. Null means no
        // processors.
        foreach (var kind in arm.Processors ?? [])
            host.Add(NewProcessor(kind));
        var parts = new ArmParts(elevation.Transform, planar.Transform, angled.Transform, camera, clearance, arm.Input ?? rig.Input, config);
        NewArm(arm.Mode).Mount(host, parts);
    }

    /// <summary>
    /// A new processor kind needs a case here as well as its enum member, or building the rig
    /// throws.
    /// </summary>
    static BaseArmProcessor NewProcessor(ArmProcessorKind kind) => kind switch
    {
        ArmProcessorKind.DistanceZoom => new DistanceZoomProcessor(),
        ArmProcessorKind.FovZoom => new FovZoomProcessor(),
        ArmProcessorKind.Focus => new FocusProcessor(),
        ArmProcessorKind.Impact => new ImpactProcessor(),
        ArmProcessorKind.Detachable => new DetachableProcessor(),
        _ => throw new PlainException($"content/Config/CameraConfig.json: there is no processor '{kind}'."),
    };

    /// <summary>
    /// Each call returns a new arm, as arms of the same mode must not share a target or angles. A
    /// mode that the settings name but this list lacks stops the build with an error that points to
    /// the settings.
    /// </summary>
    static CameraArm NewArm(CameraMode mode) => mode switch
    {
        CameraMode.Default => new GameFollowCameraArm(),
        CameraMode.HeavyRocket => new GameTopDownCameraArm(),
        CameraMode.Airbomb => new GameAirbombCameraArm(),
        CameraMode.Overview => new OverviewCameraArm(),
        CameraMode.RotatedOverview => new RotatedOverviewCameraArm(),
        CameraMode.UnguidedTorpedo => new UnguidedTorpedoCameraArm(),
        CameraMode.StartBattle => new StartBattleCameraArm(),
        CameraMode.HomeMenu => new HomeMenuCameraArm(),
        CameraMode.ShopMenu => new ShopMenuCameraArm(),
        CameraMode.InventoryMenu => new InventoryMenuCameraArm(),
        CameraMode.StraightLanding => new StraightLandingCameraArm(),
        CameraMode.LandingGroup => new LandingGroupCameraArm(),
        CameraMode.LandingProcess => new LandingProcessCameraArm(),
        CameraMode.StartShipsGroup => new StartShipsGroupCameraArm(),
        CameraMode.StartShipSelectedShip => new SelectedShipCameraArm(),
        CameraMode.WeaponMenu => new WeaponMenuCameraArm(),
        CameraMode.CamouflageMenu => new CamouflageMenuCameraArm(),
        CameraMode.Offseted => new OffsetedCameraArm(),
        CameraMode.OffsetedCamouflageMenu => new CamouflageChangeMenuCameraArm(),
        CameraMode.OffsetedWeaponMenu => new WeaponChangeMenuCameraArm(),
        CameraMode.SatelliteMenu => new SatelliteMenuCameraArm(),
        _ => throw new PlainException($"content/Config/CameraConfig.json: the mode '{mode}' can have no arm."),
    };
}
