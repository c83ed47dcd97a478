/*
 * Sets up a BattleWorld with the systems of the detection area and offers short calls to place
 * things, let time pass and ask who sees what. The constructor spawns the own ship, marks the
 * match as in progress and steps once, so tests begin with a running match. Ships come from the
 * regular spawn with their detection stats replaced, while obstacles and projectiles are put
 * together from components. The questions read results that the systems write during a step, so a
 * change shows only after Run or Battle.Step.
 */
using Quill.EcsView;
using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Detection;

/// <summary>A running match in which ships lie still and look at each other. Player 0 is the local one; odd players are enemies.</summary>
sealed class Lookout : IDisposable
{
    /// <summary>The stats that every ship gets instead of its own.</summary>
    public const float Base = 200, Max = 300, Memory = 2, GhostSeconds = 5;

    /// <summary>
    /// Running number for projectile ids. It is raised before use, so the first projectile gets 1.
    /// </summary>
    uint _Shots;

    public Lookout(char letter = 'B')
    {
        Battle = new BattleWorld(letter, area: "Zeph.Detection");
        World.Create(new LocalPlayerData());
        World.Create(new CameraInfo { Position = new Vector3(0, 10, 0) });
        Own = Ship(player: 0, x: 0);
        World.Add<CameraTargetTag>(Own);
        // Detection treats the match as running only while this entity exists. Destroying it is
        // how a test leaves the match.
        World.Create(new GameInProgressTag());
        Battle.Step();
    }

    public BattleWorld Battle { get; }
    public World World => Battle.World;
    public Entity Own { get; }

    public void Dispose() => Battle.Dispose();

    public Entity Ship(byte player, float x, float z = 1)
    {
        var ship = Battle.Spawn("tarrick", player, request => request.SpawnPosition = new Vector3(x, 0, z));
        World.Add(ship, new DetectionData
        {
            CurrentDetectionDistance = Base,
            BuffedBaseDetectionDistance = Base,
            BuffedMaxDetectionDistance = Max,
            DetectionMult = 1,
            DetectionCoolingPerSecond = 0.25f,
            DetectionTime = Memory,
            GhostTime = GhostSeconds,
            UnderwaterDistanceMult = 0.5f,
            UnderwaterDetectionMult = 0.5f,
        });

        // The player is an entity of its own beside the ship, with the same team and a buffer for
        // what that player sees. The ship has to be spawned first, because its team is read here.
        var owner = World.Create(new IdData { ShortPlayerId = player });
        World.Add(owner, World.Get<TeamData>(ship));
        World.AddBuffer<PlayerVisionTarget>(owner);
        return ship;
    }

    /// <summary>A ball on the water, 20 m across.</summary>
    public Entity Obstacle(uint category, float x)
    {
        // Centred at z = 1 like ships by default, so it lies across the line between two of them.
        // A radius of 10 covers x - 10 to x + 10.
        var obstacle = World.Create(new TransformData(new Vector3(x, 0, 1)));
        // QueriesOnly lets sight checks hit the ball without it pushing ships away.
        World.Add(obstacle, new BodyCollider(ColliderShape.Sphere(10), new CollisionFilter(category), CollisionResponse.QueriesOnly));
        if (category == PhysicsCategoryConfig.Smoke)
            World.Add<Smoke>(obstacle);
        return obstacle;
    }

    /// <summary>Hangs in the air and can be seen from 100 m.</summary>
    public Entity Projectile<TKind>(byte player, float x, float z = 1, Entity target = default) where TKind : struct, IComponent
    {
        var projectile = World.Create(new TransformData(new Vector3(x, 8, z)));
        var filter = new CollisionFilter(PhysicsCategoryConfig.Projectile);
        World.Add(projectile, new BodyCollider(ColliderShape.Sphere(0.5f), filter, CollisionResponse.QueriesOnly));
        // The player's number goes into the upper bits and the running number into the lower ones,
        // so ids differ and still tell whose projectile it is.
        World.Add(projectile, new GameEntityId { Id = ((uint)player << GameEntityIdExtension.ShortPlayerIdShift) + ++_Shots });
        // Even players get team 0 and odd ones team 1.
        World.Add(projectile, new TeamData { TeamID = (byte)(player % 2) });
        // The underwater multipliers stay 0 here, so a test with a submerged projectile has to set
        // them itself.
        World.Add(projectile, new DetectionData { CurrentDetectionDistance = 100, DetectionTime = Memory });
        World.Add(projectile, new ProjectileTrajectorySourceTargetData { Target = target });
        World.Add<TKind>(projectile);
        World.Add<ProjectileTag>(projectile);
        World.Add<DetectableTag>(projectile);
        World.Add<View>(projectile);
        World.AddBuffer<Detected>(projectile);
        return projectile;
    }

    /// <summary>
    /// Changes only X and keeps height and Z. What others remember of the entity stays as it was.
    /// </summary>
    public void Move(Entity entity, float x) => World.Get<TransformData>(entity).Position.X = x;

    /// <summary>
    /// Rounds to the nearest step, so that a quotient such as 23.999 does not lose one.
    /// </summary>
    public void Run(float seconds) => Battle.Step((int)MathF.Round(seconds / Clock.FixedDeltaTime));

    public bool Shows(Entity entity) => World.CheckLocalVisible(entity);

    /// <summary>
    /// Asks about one viewer's own results, whereas Shows asks what the local player gets to see
    /// and CanAimAt what the own ship may target.
    /// </summary>
    public bool Sees(Entity viewer, Entity entity) => World.Buffer<ResultVisibleTarget>(viewer).Any(seen => seen.Entity == entity);

    public bool CanAimAt(Entity entity) => World.Buffer<PossibleTarget>(Own).Any(target => target.Entity == entity);
}
