/*
 * Declares the views of landing places and adds the special parts of helicopters and landing
 * vehicles to a unit's root. AddHelicopter and AddVehicle expect a root and a model that already
 * exist. AddVehicle also subscribes to the model, so that turrets and belts are equipped when they
 * appear. Places lists the templates, and Place builds each from a name and a function that
 * creates its components.
 */
using Quill.EcsView;
using Vantor.Animation;
using Zeph.Bots;
using Zeph.Core;
using Zeph.EcsView;
using Zeph.Items.Records;
using Zeph.Markers.Landing;
using Zeph.Models;
using Zeph.Models.Units;
using Zeph.Prefabs;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Animators;
using Zeph.Presentation.Landing;
using Zeph.Presentation.Mounts;
using Zeph.Presentation.Registration;

namespace Zeph.Presentation.Prefabs;

/// <summary>The views of landing zones and groups, and the parts that only helicopters and landing vehicles have.</summary>
static class LandingViews
{
    const string Folder = PrefabEntityViewConfig.Folder;
    const float ZoneOnRadar = 16, GroupOnRadar = 18;
    const float SecondsToPickUpSpeed = 0.15f;

    static LandingCues Cues => ViewCues.Shipped.Landing;

    public static void AddHelicopter(SceneObject root, ModelView model, HelicopterBody body)
    {
        root.Add(new HelicopterAnimationView { Rotors = Rotors.AddTo(model, body.Model) });
        root.Add(new HelicopterEngineView(Cues.HelicopterSfx));
        root.Add(new BehaviorTreeOwnerEntityView { Trees = BehaviorTreeContainer.OfHelicopters });
    }

    public static void AddVehicle(SceneObject root, ModelView model, LandingVehicleBody body)
    {
        // The wheels come first because the handler below captures them: the belts and belt wheels
        // take their motion from this one view.
        var wheels = AddWheels(root, model);
        LandingCraftView.AddTo(root, model, body.Model.Livery, body.Speed);
        root.Add(new LandingAnimationView { Model = model });
        root.Add<CopyWeaponRotationView>();
        // Parts are equipped through the event because a model made on demand may not have them
        // yet. The length of a belt link is a share of the model's length, so longer vehicles get
        // longer links.
        model.PartAppeared += part =>
        {
            if (part.Name == UnitBuilder.Turret)
                part.Add(new RegisterCopyWeaponRotationView { _RotationRoot = part.Transform });
            else if (part.Name is UnitBuilder.Belt or UnitBuilder.BeltWheel)
                part.Add(new BeltDrive { Vehicle = wheels, LinkLength = UnitBuilder.BeltLink * body.Model.Length });
        };
        root.Add(new LandingEngineView(Cues.VehicleSfx));
        root.Add<LandingReadyView>();
        // Fires and leaks may use the full width and length here, at the height of the root,
        // whereas a ship's hull passes only a share of its length.
        ShipViews.AddDeck(root, height: 0, body.Model.Width, body.Model.Length);
        root.Add(new BehaviorTreeOwnerEntityView { Trees = BehaviorTreeContainer.OfLandingVehicles });
    }

    static VehicleSpeedAnimationView AddWheels(SceneObject root, ModelView model)
    {
        // The corridor is symmetrical about standstill, so reversing counts like driving forward.
        // If FullRollingSpeed were 10, it would run from -5 to 5.
        var wheels = root.Add(new VehicleSpeedAnimationView
        {
            _SpeedCorridor = new Vector2(-0.5f, 0.5f) * UnitBuilder.FullRollingSpeed,
            _SmoothTime = SecondsToPickUpSpeed,
        });
        // RunningGear and RegisterAnimatorView share this animator, whose speed parameter starts
        // at 0.
        var animator = model.Object.Add(new Animator { Parameters = { [VehicleSpeedAnimationView.NormalizedSpeed] = 0 } });
        model.Object.Add(new RunningGear { Animator = animator, Model = model });
        model.Object.Add(new RegisterAnimatorView { _Animator = animator });
        return wheels;
    }

    /// <summary>
    /// The group's name is cut from its prefab path, so a path ending in "/Group" would give a view
    /// called "Group".
    /// </summary>
    [TemplateFamily(Folder)]
    static IEnumerable<Template> Places() =>
    [
        Place(LandingSites.ZoneView, () =>
            [new LandingZoneMarkerProvider(), new MiniMapLandingZoneMarkerProvider { Size = ZoneOnRadar }]),
        Place(LandingSites.PointView, () => [new LandingPointView(), new LandingPointMarkerProvider()]),
        Place(LandingSites.DustView, () => [new DustZoneView(Cues.DustVfx)]),
        Place(Path.GetFileName(PrefabPaths.LandingGroup), () =>
            [new LandingGroupMarkerProvider(), new MiniMapLandingGroupMarkerProvider { Size = GroupOnRadar }]),
    ];

    /// <summary>
    /// The parts come from a function, not a ready array, so that each run of the builder makes new
    /// components and no two roots share an instance.
    /// </summary>
    static Template Place(string name, Func<Component[]> parts) => ViewItems.View(Folder, name, root =>
    {
        root.Add<TransformView>();
        foreach (var part in parts())
            root.Add(part);
    });
}
