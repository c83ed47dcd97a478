/*
 * Runs the projectile and weapon systems between two spawned ships, with no server behind them.
 * OnCreated builds the range, whose container gets its services from Register, then the gunner,
 * the sea and the sync service, and last starts the routine that belongs to the scene's name. Each
 * routine spawns two ships, waits for their entities, sets them against each other and schedules
 * repeated salvos or mines. The range is shared by all of this and is disposed with the scene.
 */
using System.Collections;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using VantorDI;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Gallery.Drawing;
using Zeph.Gallery.Models;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Models.Land;
using Zeph.Net.Shooting;
using Zeph.Online.Rooms;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Tests.Presentation;
using Zeph.Tests.Projectiles;

namespace Zeph.Gallery.Presentation;

/// <summary><c>--range METRES</c> puts the enemy nearer or farther.</summary>
[GalleryScene("gunnery", "real shells, missiles and torpedoes between real ships, every six seconds; best after 9.1 seconds")]
[GalleryScene(
    "gunnery-heavy", "a heavy missile is thrown out of its silo and bursts over a ship; a mine beside the player rises and bursts")]
[GalleryScene("gunnery-mortars", "mortars throw their shells over an island at a ship behind it, every six seconds; best after 4.5 seconds")]
sealed class GunneryScene : SeaScene, IMessageSender, IBotControl
{
    /// <summary>
    /// Seconds between two rounds; the heavy weapons use twice this, 12 seconds.
    /// </summary>
    const float Round = 6;

    /// <summary>
    /// The container and the gunner get this same instance, so an entry that one side adds is there
    /// for the other.
    /// </summary>
    readonly WeaponConfigs _Weapons = new() { Weapons = [] };
    ViewRange _Range = null!;
    Gunner _Gunner = null!;
    Camera _Camera = null!;

    World World => _Range.World;

    /// <summary>
    /// The scene is its own message sender and drops what it is given, so firing needs no
    /// connection.
    /// </summary>
    public void SendMessage<T>(T message, bool reliable) where T : class { }

    /// <summary>
    /// Every bot counts as controlled here, whatever its id.
    /// </summary>
    public bool IsControlledByLocalPlayer(byte botShortPlayerId) => true;

    protected override void OnCreated()
    {
        _Range = new ViewRange(Register, "Zeph.Projectiles", "Zeph.Weapons.Sending", "Zeph.Weapons.Firing");
        _Gunner = new Gunner(World, _Range.Get<SignalBus>(), _Weapons);
        _Camera = Open(from: new Vector3(7, 7, -24), to: new Vector3(8, 3.5f, 20), fieldOfView: 46);
        OceanAuthoring.Build(Seascape.Current!.Mood.Waves, Object);
        Object.AddIslands(new Island(new Vector2(-70, 260), 47, 21, 3));
        World.SetSingleton(new LocalPlayerData());
        World.Create(new CameraInfo { Position = _Camera.Transform.Position });

        // The service is made by hand and not by the container, so it must be injected before Load
        // can use its dependencies.
        var sync = new ProjectileSyncService();
        ContainerHolder.Container.Inject(sync);
        sync.Load();
        // The heavy scene has no case of its own: any name but the two listed leads to
        // HeavyWeapons.
        Start(SceneName switch { "gunnery" => Duel(), "gunnery-mortars" => Mortars(), _ => HeavyWeapons() });
    }

    protected override void OnFrame()
    {
        // Projectiles appear at any time, so the tag is given again each frame to reach the new
        // ones.
        foreach (var projectile in World.Each<ProjectileTag>())
            World.Add<LocalVisibleTag>(projectile);
    }

    protected override void OnDestroyed() => _Range.Dispose();

    void Register(Container container)
    {
        container.RegisterInstance<IMessageSender>(this);
        container.RegisterInstance<IBotControl>(this);
        container.RegisterInstance(_Weapons);
        container.RegisterInstance(Resources.Load<SphereDistributionConfig>("Config/SphereDistributionConfig")!);
        container.RegisterInstance(Resources.Load<RicochetInfoConfig>("Config/RicochetInfoConfig")!);
    }

    IEnumerator Duel()
    {
        float range = float.Parse(Option("--range") ?? "90");
        // The direction (0.36, 0.93) is about one unit long, so the factor is the distance: at 90
        // the enemy lies at (32.4, 0, 83.7).
        uint[] ids = [_Range.Spawn("tarrick", heading: -8), _Range.Spawn("halvgard", new Vector3(0.36f, 0, 0.93f) * range, heading: -95)];
        yield return Wait.Seconds(0.1);

        var (own, enemy) = (_Range.Find(ids[0]), _Range.Find(ids[1]));
        Oppose(own, enemy);
        _Range.Steer(own, throttle: 0.3f);
        Vector3[] misses = [new(-7, 0, -9), new(2, 1.5f, 0), new(9, 0, -13), new(-4, 1.5f, 0)];
        // The four aims are staggered by 0.8 seconds, at 0.55, 1.35, 2.15 and 2.95, and each
        // repeats once a round. Each lambda keeps its own miss.
        foreach (var (index, miss) in misses.Index())
            Repeat(() => Salvo(own, "cannon", enemy, miss), first: 0.55f + 0.8f * index, every: Round);
        Repeat(() => Salvo(enemy, "cannon", own, new Vector3(13, 0, 17)), first: 1.2f, every: Round);
        Repeat(() => Salvo(own, "missile", enemy), first: 1, every: Round);
        Repeat(() => Salvo(own, "torpedo", enemy), first: 0.5f, every: Round);
    }

    IEnumerator HeavyWeapons()
    {
        float range = float.Parse(Option("--range") ?? "160");
        uint[] ids = [_Range.Spawn("drakmoor"), _Range.Spawn("sorvennar", new Vector3(25, 0, range), heading: 80)];
        yield return Wait.Seconds(0.1);

        var (own, enemy) = (_Range.Find(ids[0]), _Range.Find(ids[1]));
        Oppose(own, enemy);
        Repeat(() => Salvo(own, "missile_l", enemy), first: 0.9f, every: 2 * Round);
        // The place is worked out when the mine is laid, so it follows the player's ship; the
        // offset runs along the world's axes, not the ship's.
        Repeat(() => LayMine(enemy, World.Get<TransformData>(own).Position + new Vector3(8, 0.5f, 3)), first: 4, every: 2 * Round);
    }

    IEnumerator Mortars()
    {
        float range = float.Parse(Option("--range") ?? "160");
        // The island stands at six tenths of the range, so it stays between the ships at any
        // --range: at 160 it lies at 96.
        Object.AddIslands(new Island(new Vector2(4, range * 0.6f), 30, 14, 5));
        // Only the position changes; the direction that Open gave the camera stays.
        _Camera.Transform.LocalPosition = new Vector3(14, 12, -42);
        uint[] ids = [_Range.Spawn("farrowmar"), _Range.Spawn("halvgard", new Vector3(0, 0, range), heading: 80)];
        yield return Wait.Seconds(0.1);

        var (own, enemy) = (_Range.Find(ids[0]), _Range.Find(ids[1]));
        Oppose(own, enemy);
        // Three shells a round, at 0.5, 1.2 and 1.9 seconds. The time is computed here in the
        // loop, and the lambda does not use the counter.
        for (int shell = 0; shell < 3; shell++)
            Repeat(() => Salvo(own, "mortar", enemy), first: 0.5f + 0.7f * shell, every: Round);
    }

    /// <summary>
    /// Takes a ready shot from the layer's first mine weapon and moves its start to the target
    /// place, so the mine begins there and not at the distant layer. The layer must carry a mine,
    /// as index 0 is read unchecked.
    /// </summary>
    void LayMine(Entity layer, Vector3 place)
    {
        if (!World.IsLiving(layer))
            return;

        var shot = _Gunner.Aim(_Gunner.WeaponsOf(layer, "mine")[0], place);
        shot.Position = place;
        _Gunner.Fire(shot);
    }

    /// <summary>
    /// Gives the ships different teams, and switches off their outlines so that these do not cover
    /// the picture.
    /// </summary>
    void Oppose(Entity own, Entity enemy)
    {
        World.Get<TeamData>(own).TeamID = 0;
        World.Get<TeamData>(enemy).TeamID = 1;
        World.Disable<OutlineTag>(own);
        World.Disable<OutlineTag>(enemy);
    }

    /// <summary>Turns all of a ship's weapons of one kind to a place beside a target, and fires them once they are aimed.</summary>
    void Salvo(Entity ship, string kind, Entity target, Vector3 beside = default)
    {
        // Salvos keep repeating after a ship is lost, so a round with a dead shooter or target is
        // passed over.
        if (World.IsLiving(ship) && World.IsLiving(target))
            Start(Firing());

        IEnumerator Firing()
        {
            // The point is read once, so turrets and shots share it even if the target moves
            // during the wait.
            var point = World.Get<TransformData>(target).Position + beside;
            var weapons = _Gunner.WeaponsOf(ship, kind);
            // Only weapons that are also turrets are turned; fixed launchers skip this step but
            // still fire below. The point is taken into the turret's own frame first, because its
            // heading is relative to the ship.
            foreach (var turret in weapons.Intersect(_Range.TurretsOf(ship)))
                _Range.Aim(turret, World.Get<WorldMatrix>(turret).InverseTransformPoint(point).Heading(), elevation: 6);
            yield return Wait.Seconds(0.05);
            foreach (var weapon in weapons)
                _Gunner.Fire(weapon, point, target);
        }
    }
}
