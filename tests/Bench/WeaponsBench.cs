/*
 * Measures the processor time and the garbage of detection, weapons and projectiles in a battle
 * whose ships are healed in every frame. Run switches the bots off and drives one frame function
 * through three phases: a warm-up without launches, one with them, and the measured readings. That
 * function heals the ships, lets KeepFiring aim and reload, and steps the app. The launch systems
 * get a RecordCounter as their sender just before measuring starts, so ReportGarbage can tell room
 * messages from other allocations.
 */
using System.Runtime.CompilerServices;
using Quill.Composition;
using Quill.Online.Rooms;
using Quill.Referee.Damage;
using Vantor.Entities;
using Zeph.Contexts;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Startup;
using Zeph.Weapons;
using Zeph.Weapons.Launching;

namespace Zeph.Bench;

/// <summary>Two lines of five unsinkable ships fire all their weapons at each other, which keeps 300 projectiles in flight.</summary>
[Bench("weapons")]
public sealed class WeaponsBench : Benchmark
{
    /// <summary>
    /// The second warm-up of 3600 frames is 60 s of battle, and 100 readings of 12 frames measure
    /// another 1200 frames, or 20 s.
    /// </summary>
    const int Projectiles = 300, WarmUpFrames = 3600, Readings = 100, FramesAReading = 12, Worst = 5;

    /// <summary>More projectiles than are measured, so that all lists have room for them.</summary>
    const int Crowd = 400;

    const double FrameSeconds = 1.0 / 60;
    const float OpenWater = -260, Gap = 160, Spacing = 45, EyeHeight = 10, Unsinkable = 1e8f;

    static readonly string[] _Parts = ["Zeph.Detection", "Zeph.Weapons", "Zeph.Projectiles"];
    static readonly Query _Weapons = Query.All<WeaponMagasinData, RechargingData, AimData>().None<PawnLauncher>();

    public override void Run(Report report)
    {
        var start = new StartOptions(FirstContext.TeamBattle, "drakmoor") { Map = Scenes.map_1_archipelago, Autopilot = true };
        using var game = new HeadlessTestDrive(FrameSeconds, start);
        var world = game.World;
        var ships = FormLines(world);
        foreach (var system in world.Systems.All.Where(system => IsIn(system, "Zeph.Bots")))
            system.Enabled = false;

        var health = CompositionRoot.Container.Require<Quill.Net.OfflineGameServer>().Room!.Container.Require<HealthService>();
        // The frame function captures this variable, not its value, so the later change from 400
        // to 300 takes effect without a new function.
        int wanted = Crowd;
        var frame = () =>
        {
            // Fire and flooding take shares of a hull, however large it is.
            foreach (var ship in ships.Where(world.IsLiving))
                health.RestoreHealth(world.Get<GameEntityId>(ship).Id);
            KeepFiring(world, ships, wanted);
            game.App.Step();
        };

        // Launches are off during the warm-up: otherwise all aircraft would have flown their last sortie before the measurement.
        var launches = world.Systems.All.Where(Launches).ToList();
        launches.ForEach(system => system.Enabled = false);
        for (int i = 0; i < HeadlessTestDrive.CompilingFrames; i++)
            frame();

        launches.ForEach(system => system.Enabled = true);
        // Called for its effect alone: the ships go back to their berths, with hulls restored,
        // before the second warm-up.
        FormLines(world);
        wanted = Projectiles;
        for (int i = 0; i < WarmUpFrames; i++)
            frame();

        // The counter wraps the sender in use, so messages are still passed on. Registering it is
        // not enough: the launch systems got their sender by injection, so they are injected
        // again.
        var records = new RecordCounter(HeadlessTestDrive.Get<IMessageSender>());
        CompositionRoot.Container.RegisterInstance<IMessageSender>(records);
        launches.ForEach(CompositionRoot.Container.Inject);
        world.Systems.Measuring = true;
        List<SystemTime> times = [];
        List<double> underWay = [];
        for (int i = 0; i < Readings; i++)
        {
            for (int step = 0; step < FramesAReading; step++)
                frame();
            times.AddRange(world.Systems.Times());
            underWay.Add(world.Count<ProjectileTag>());
        }

        report.Figure("ships afloat at the end", ships.Count(world.IsLiving), "", atLeast: ships.Count);
        // The median of 100 counts must reach 0.95 * 300 = 285, since fewer projectiles would make
        // the measured times look too good.
        report.Figure("projectiles under way", Timing.Of(underWay).Median, "", atLeast: 0.95 * Projectiles);
        ReportTimes(report, world, times.ToLookup(time => time.Name, time => time.Milliseconds));
        ReportGarbage(report, world, launches, records.Bytes);
    }

    static void ReportTimes(Report report, World world, ILookup<string, double> times)
    {
        double Cost(EntitySystem system) => Timing.Of(times[system.GetType().Name]).Median;

        var systems = Measured(world);
        report.Time("detection, weapons and projectiles, a frame", systems.Sum(Cost), atMost: 0.25);
        foreach (string part in _Parts)
            report.Time($"  {part}", systems.Where(system => IsIn(system, part)).Sum(Cost));
        foreach (var system in systems.OrderByDescending(Cost).Take(Worst))
            report.Time($"  {system.GetType().Name}", Cost(system));
    }

    static void ReportGarbage(Report report, World world, List<EntitySystem> launches, long launchRecords)
    {
        // 1200 as a double, so that small amounts survive the division: 600 bytes give 0.5 a frame
        // and not 0.
        const double Frames = Readings * FramesAReading;
        double Bytes(EntitySystem system) => world.Systems.AllocatedBy(system) / Frames;

        var senders = Measured(world).Where(SendsRecords).ToList();
        var others = Measured(world).Except(senders).ToList();
        // The launch systems do not pass SendsRecords, so their messages sit in the sum of the
        // others. Those bytes are taken off here and added to the figure for the room: of 5000
        // bytes with 4800 in messages, 200 remain.
        long besides = others.Sum(world.Systems.AllocatedBy) - launchRecords;
        report.Figure("allocated a frame for shots, hits and launches that go to the room", senders.Sum(Bytes) + launchRecords / Frames, "bytes");
        report.Figure("allocated a frame besides", besides / Frames, "bytes", atMost: 0);
        foreach (var system in others.Where(system => Bytes(system) > 0).OrderByDescending(Bytes).Take(Worst))
            report.Figure($"  {system.GetType().Name}", Bytes(system), "bytes");
    }

    static bool Launches(EntitySystem system) =>
        system is SquadronLaunchSystem or HelicopterLandingLaunchSystem or KamikazeLauncherShootSystem;

    /// <summary>Guided torpedoes are announced by their launchers.</summary>
    static bool SendsRecords(EntitySystem system) =>
        system is TorpedoLauncherShootSystem || system.GetType().Name.StartsWith("Send", StringComparison.Ordinal);

    static List<EntitySystem> Measured(World world) => [.. world.Systems.All.Where(system => _Parts.Any(part => IsIn(system, part)))];

    /// <returns>The ships of the two teams alternately, so that each lies opposite its neighbour in the list.</returns>
    static List<Entity> FormLines(World world)
    {
        var players = CompositionRoot.Container.Require<Quill.Protocol.Configs.PlayerConfigs>().Players;
        // Players are numbered within their team, then sorted by that number and by team. With
        // players 0 to 4 in one team and 5 to 9 in the next, the order is 0, 5, 1, 6 and so on.
        // The pairing needs teams of equal size.
        List<Entity> ships =
        [
            .. from team in players.Index().GroupBy(player => player.Item.Team)
               from place in team.Index()
               orderby place.Index, team.Key
               select world.MainPawnOf((byte)place.Item.Index),
        ];
        var health = CompositionRoot.Container.Require<Quill.Net.OfflineGameServer>().Room!.Container.Require<HealthService>();
        foreach (var (index, ship) in ships.Index())
        {
            uint id = world.Get<GameEntityId>(ship).Id;
            health.SetMaxHealth(id, Unsinkable);
            health.RestoreHealth(id);

            // index / 2 is the place in the line and index % 2 the side. Ship 0 lies at x = (0 -
            // 2) * 45 = -90 and z = -260 - 80 = -340, ship 1 opposite it at z = -180, and ship 9
            // at x = 90.
            var position = new Vector3((index / 2 - 2) * Spacing, 0, OpenWater + (index % 2 - 0.5f) * Gap);
            world.Place(ship, new TransformData(position) { Rotation = Rotations.Euler(0, 90, 0) });
        }

        return ships;
    }

    static void KeepFiring(World world, List<Entity> ships, int projectiles)
    {
        // Indexes are given before sunk ships are filtered out, so index ^ 1 still names the ship
        // opposite: 4 gives 5, and 5 gives 4.
        foreach (var (index, ship) in ships.Index().Where(each => world.IsLiving(each.Item)))
        {
            var eye = world.PositionOf(ship) + Vectors.Up * EyeHeight;
            var look = Rotations.Look(world.PositionOf(ships[index ^ 1]) - eye);
            world.Get<SightData>(ship) = new() { Position = eye, Forward = look.Forward(), Right = look.Right(), Up = look.Up() };
            world.Get<FireData>(ship).Fire = true;
        }

        // Counted once for the whole pass: with 299 in flight, every empty magazine is refilled in
        // this frame, so the number is a threshold and can be exceeded.
        bool needsMore = world.Count<ProjectileTag>() < projectiles;
        foreach (var weapon in world.Each(_Weapons))
        {
            world.Enable<SelectedWeaponTag>(weapon);
            ref var magazine = ref world.Get<WeaponMagasinData>(weapon);
            if (needsMore && magazine.CurrentMagasin == 0)
            {
                magazine.CurrentMagasin = magazine.MagasinSize;
                world.Get<RechargingData>(weapon).RechargeTime = 0;
            }
        }
    }

    /// <summary>
    /// A prefix test, so Zeph.Weapons takes in Zeph.Weapons.Launching too.
    /// </summary>
    static bool IsIn(EntitySystem system, string space) => system.GetType().Namespace!.StartsWith(space, StringComparison.Ordinal);
}

/// <summary>Passes a launcher's messages on, and counts what they and their sending allocate.</summary>
sealed class RecordCounter(IMessageSender sender) : IMessageSender
{
    public long Bytes { get; private set; }

    /// <summary>
    /// Adds what the inner send allocates on this thread to the size of the message and of the
    /// classes in its public fields. A message of 32 bytes with a record of 48, whose sending
    /// allocates 80, counts as 160.
    /// </summary>
    public void SendMessage<T>(T message, bool reliable) where T : class
    {
        long start = GC.GetAllocatedBytesForCurrentThread();
        sender.SendMessage(message, reliable);

        // The message and its record were created before.
        long made = SizeOf(typeof(T)) + typeof(T).GetFields().Where(field => field.FieldType.IsClass).Sum(field => SizeOf(field.FieldType));
        Bytes += GC.GetAllocatedBytesForCurrentThread() - start + made;
    }

    /// <summary>
    /// Measures a size by creating an object without running its constructor. The type must be a
    /// concrete class, neither a string nor an array, or the runtime throws.
    /// </summary>
    static long SizeOf(Type type)
    {
        // The first object of a type allocates more.
        RuntimeHelpers.GetUninitializedObject(type);
        long before = GC.GetAllocatedBytesForCurrentThread();
        RuntimeHelpers.GetUninitializedObject(type);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
