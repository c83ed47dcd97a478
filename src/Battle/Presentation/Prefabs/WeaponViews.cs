/*
 * Builds a view template for each weapon item and for each launcher socket of the units in
 * UnitViews.FirstTiers, by filling a root object with view parts. Both Fill methods start with
 * AddMount, which hangs two nested objects below the root and leaves the model to a callback that
 * MountModelView holds. That callback ends in AddWeaponModel or Park, and its ship may be null.
 * Registration components in a weapon's model look upwards for the parts on the root, so those
 * parts must be there when the model appears.
 */
using Quill.EcsView;
using Quill.Protocol;
using Zeph.CameraControl;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Mounts;
using Zeph.Presentation.Registration;
using Zeph.Presentation.Shots;
using Zeph.Presentation.Visibility;

namespace Zeph.Presentation.Prefabs;

/// <summary>The views of all that fills a pawn's sockets: weapons, and the launchers of its units.</summary>
static class WeaponViews
{
    const string Folder = PrefabEntityViewConfig.Folder;

    [TemplateFamily(Folder)]
    static IEnumerable<Template> Weapons() =>
        ItemCatalogue.Shipped.All<WeaponItem>().Select(weapon => ViewItems.View(Folder, weapon.Id, root => Fill(root, weapon)));

    /// <summary>
    /// A unit gives one template per launcher socket, named from its main item and that socket, so
    /// two sockets make two templates.
    /// </summary>
    [TemplateFamily(Folder)]
    static IEnumerable<Template> Launchers() =>
        from unit in UnitViews.FirstTiers
        from socket in SpawnUtils.LauncherSockets(unit.Stats.PawnType)
        let name = SpawnUtils.GetSpecifiedItemName(unit.MainItemId, socket)
        select ViewItems.View(Folder, name, root => Fill(root, unit, socket));

    static void Fill(SceneObject root, WeaponItem weapon)
    {
        var cues = ViewCues.Shipped.Of(weapon);

        // A weapon built into an airframe has no turret to grind at each correction of its aim.
        if (weapon.Model.Form == WeaponForm.Hidden)
            cues = cues with { SfxRotate = null };
        AddMount(root, (ship, _, host) => AddWeaponModel(weapon.Model, ship, host));
        root.Add<WeaponCamouflageView>();
        // Kept in a variable because RecoilView works on this same part, which therefore has to be
        // added before it.
        var joints = root.Add<WeaponView>();
        root.Add(new VFXShootView { Cues = cues });
        root.Add(new VFXBulletCasingsView { _VfxName = cues.CasingsVfx });
        if (cues.Recoil is { } recoil)
            root.Add(new RecoilView { _Weapon = joints, _Recoil = recoil });
        // Needs both a mortar launch and a projectile, since the effect of the thrown rocket is
        // chosen by that projectile.
        if (weapon.Mechanism is { LaunchType: RocketLaunchType.Mortar, Projectile: { } rocket })
            root.Add(new MortarRocketShootView
            {
                _MortarStartVfxName = ShotEffects.Throw,
                _ProjectileVfxName = ShotEffects.ThrownRocket(rocket),
            });
    }

    static void Fill(SceneObject root, UnitItem item, EquippedSocketType socket)
    {
        var unit = item.Body!;
        // Room and squadron size both limit the airplanes: with room for 3 and a squadron of 5,
        // Park gets 3.
        var stand = AddMount(root, (ship, room, host) => Park(unit, ship, Math.Min(room, item.Stats.SquadronSize), host));
        root.Add(new PawnLauncherHighResView { Item = item });
        root.Add<PawnCamouflageView>();
        // A landing socket ends here, so it gets neither PawnOnShipView nor the rotor part of
        // other helicopter launchers.
        if (socket == EquippedSocketType.HelicopterLanding)
        {
            HelicopterHungerView.AddTo(root, stand, unit.Model);
            return;
        }

        if (unit is AirplaneBody)
            AirplaneViews.AddLauncher(root);
        root.Add(new PawnOnShipView { Container = stand });
        if (unit is HelicopterBody)
            root.Add<LauncherHelicopterRotarView>();
    }

    /// <returns>The object below which the model is built.</returns>
    static SceneObject AddMount(SceneObject root, Action<ShipItem?, int, SceneObject> build)
    {
        // Stand hangs below Shown, so the visibility part acts on an object that holds the whole
        // model but not the root with its view parts.
        var shown = new SceneObject("Shown", root);
        var stand = new SceneObject("Stand", shown);
        root.Add<TransformWeaponView>();
        root.Add(new MountModelView { ViewRoot = stand, Build = build });
        root.Add(new WeaponVisibilityView { ViewRoot = shown, Fades = true });
        root.Add<ScorchView>();
        CameraTargets.AddSocket(root);
        return stand;
    }

    /// <summary>A submarine carries its weapons inside, so their models are hidden.</summary>
    static void AddWeaponModel(WeaponLook look, ShipItem? ship, SceneObject host)
    {
        // A null ship fails the comparison, so the weapon keeps its own form and takes the default
        // livery. The hidden form is set on a copy, which leaves the item's own look unchanged.
        var shown = ship?.Model.Style == ShipStyle.Submarine ? look with { Form = WeaponForm.Hidden } : look;
        var model = ModelObjects.Weapon(shown, ship?.Model.Livery ?? default, host);
        host.Add(new RegisterWeaponRootsView { _RotationRoot = model.YawPart, _ElevationRoot = model.PitchPart });
        host.Add(new RegisterMuzzleView { _Muzzles = model.Muzzles });
        host.Add(new RegisterBulletCasingsView { _Root = model.PitchPart });
    }

    /// <summary>
    /// One helicopter of each launcher waits on deck, and as many airplanes as there is room for; landing craft are below deck.
    /// </summary>
    static void Park(UnitBody unit, ShipItem? ship, int airplanes, SceneObject host)
    {
        if (unit is AirplaneBody)
            AirplaneViews.Park(unit.Model, host, airplanes);
        // Without a ship the check gives null, which is not true, so a helicopter is parked only
        // where the ship has a helicopter mount.
        if (unit is not HelicopterBody || ship?.Model.Mounts.Any(mount => mount.Kind == MountKind.Helicopter) != true)
            return;
        var model = ModelObjects.Unit(unit.Model, host, onDemand: true);
        // The rotors are added first, as an argument, because the folding works on what that call
        // returns.
        FoldingBlades.AddTo(model, unit.Model, Rotors.AddTo(model, unit.Model));
        model.Transform.LocalPosition = Vectors.Up * UnitBuilder.GroundClearance(unit.Model);
    }
}
