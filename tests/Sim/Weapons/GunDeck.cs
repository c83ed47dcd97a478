using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Vantor.Entities;
using Zeph.Match;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Weapons;

/// <summary>
/// The player's ship at the origin of a flat sea, bow to the north, with all weapon systems from its trigger to the shots on the bus.
/// The test plays camera and look-out; nothing flies.
/// </summary>
sealed class GunDeck : IDisposable
{
    public const float Frame = 1 / 30f;

    static readonly Vector3 _Eye = new(0, 8, 0);

    byte _Players;

    /// <param name="refit">A weapon that replaces those in the first slot.</param>
    /// <param name="register">Adds services, before the systems are injected.</param>
    /// <param name="area">The namespaces whose systems run as well, including those below them.</param>
    public GunDeck(string ship = "tarrick", string? refit = null, Action<BattleWorld>? register = null, params string[] area)
    {
        Battle = new BattleWorld(area: ["Zeph.Weapons", .. area], register: battle =>
        {
            battle.Load(new GameStateService());
            register?.Invoke(battle);
        });
        World.Create(new CameraInfo());
        World.Create(new LocalInputData());
        World.Create(new LocalPlayerData());
        Shots = Battle.Listen<ShootData>();
        Enter(GameState.InProgress);

        Ship = Spawn(ship, player: 0, refit);
        World.Add<LocalPlayerControlTag>(Ship);
        foreach (var weapon in Battle.ItemsOf(Ship))
            World.Get<AmmunitionData>(weapon).Infinity = true;
        LookAt(new Vector3(0, 0, 100));
        Battle.Step();
    }

    public BattleWorld Battle { get; }
    public World World => Battle.World;
    public Entity Ship { get; }
    public List<ShootData> Shots { get; }

    public ref bool Trigger => ref World.Singleton<LocalInputData>().Shoot;

    /// <summary>The group that the player has selected.</summary>
    public Entity Group => World.SelectedGroupOf(Ship);

    public Entity Weapon => World.FirstWeaponOf(Group);
    public WeaponStatus Status => World.Get<WeaponGroupStatusData>(Group).Status;
    public Entity Target => World.Get<TargetData>(Ship).Target;

    /// <summary>A place on the water, at a bearing in degrees to starboard of the bow.</summary>
    public static Vector3 At(float bearing, float distance) => Rotations.AngleAxis(bearing, Vectors.Up).Forward() * distance;

    public void Enter(GameState state)
    {
        Battle.Get<GameStateService>().ReceiveSnapshotDataUpdate(new GameStateSnapshot { GameState = state }, Battle.Now);
        World.Destroy(World.First<GameInProgressTag>());
        if (state == GameState.InProgress)
            World.Create(new GameInProgressTag());
    }

    public Entity Spawn(string ship, byte player, string? refit = null) =>
        Battle.Spawn(ship, player, request => Refit(request, refit));

    /// <summary>A ship that the player's can see, lying broadside on when it is dead ahead.</summary>
    public Entity Sight(Vector3 position, byte team = 1)
    {
        var other = Battle.Spawn(player: ++_Players, change: request =>
        {
            request.TeamId = team;
            request.SpawnPosition = position;
            request.SpawnRotation = Rotations.Euler(0, 90, 0);
        });
        return Report(other);
    }

    /// <summary>Anything else that the player's ship can see, with just a place and a kind.</summary>
    public Entity Sight(Vector3 position, FocusLayerType layer, FocusTargetType kind)
    {
        var other = World.Create(new FocusData { FocusLayer = layer, FocusTargetType = kind });
        World.Add(other, new TeamData { TeamID = 1 });
        World.Place(other, new TransformData(position));
        return Report(other);
    }

    public void LookAt(Vector3 point)
    {
        var look = Rotations.Look(point - _Eye);
        World.Get<SightData>(Ship) = new SightData { Position = _Eye, Forward = look.Forward(), Right = look.Right(), Up = look.Up() };
    }

    public Entity GroupWith<TKind>() where TKind : IComponent =>
        Battle.GroupsOf(Ship).First(group => World.Has<TKind>(World.FirstWeaponOf(group)));

    public void Select<TKind>() where TKind : IComponent
    {
        World.CreateSelectedSocketGroupEntity(World.Get<SocketGroupId>(GroupWith<TKind>()).Id, Battle.IdOf(Ship));
        Battle.Step();
    }

    public List<Entity> WeaponsOf(Entity group) => [.. World.Buffer<SocketItemElementData>(group).Select(item => item.Entity)];

    public void Run(float seconds) => Battle.Step(Maths.RoundToInt(seconds / Frame));

    /// <returns>The seconds it took.</returns>
    public float RunUntil(Func<bool> condition, float longest = 30)
    {
        int frames = 0;
        for (; !condition(); frames++)
        {
            Assert.True(frames * Frame < longest, $"Still waiting after {longest} s.");
            Battle.Step();
        }

        return frames * Frame;
    }

    public void Dispose() => Battle.Dispose();

    Entity Report(Entity seen)
    {
        World.Buffer<PossibleTarget>(Ship).Add(new PossibleTarget { Entity = seen });
        return seen;
    }

    static void Refit(SpawnIntention request, string? weapon)
    {
        var sockets = request.EquippedSockets;
        for (int index = 0; weapon is not null && index < sockets.Count; index++)
        {
            if (sockets[index].GroupId == 0)
                sockets[index] = sockets[index] with { SourceItemId = weapon };
        }
    }
}
