namespace Zeph.Detection;

/// <summary>Pools, for each of the two teams, its own units and the enemy units that any of them has just seen.</summary>
public sealed class TeamVisionSystem : EntitySystem
{
    public const int Teams = 2;

    /// <summary>More than a team ever has in a battle, so that the lists need not grow in the middle of it.</summary>
    const int Units = 64;

    readonly Buffer<TeamVisionTarget>[] _Visions = new Buffer<TeamVisionTarget>[Teams];
    readonly HashSet<Entity>[] _Sighted = [new(Units), new(Units)];

    protected override void OnCreate()
    {
        for (byte team = 0; team < Teams; team++)
            _Visions[team] = World.AddBuffer<TeamVisionTarget>(World.Create(new TeamData { TeamID = team }));
    }

    protected override void OnUpdate()
    {
        for (int team = 0; team < Teams; team++)
        {
            _Visions[team].Clear();
            _Sighted[team].Clear();
        }

        foreach (var observer in World.Each<TeamData, SelfVisibleTarget>())
        {
            byte team = World.Get<TeamData>(observer).TeamID;
            if (team >= Teams)
            {
                Log.Once(LogLevel.Warning, "A unit belongs to neither team: it sees nothing.");
                continue;
            }

            // A side watches its own wrecks go down, whether or not the enemy does.
            if (World.Has<DetectionData>(observer) || World.Has<DeadTag>(observer))
                _Visions[team].Add(new TeamVisionTarget { Value = observer });

            foreach (var seen in World.Buffer<SelfVisibleTarget>(observer))
            {
                if (!World.Has<ProjectileTag>(seen.Entity) && World.Has<DetectionData>(seen.Entity) && _Sighted[team].Add(seen.Entity))
                    _Visions[team].Add(new TeamVisionTarget { Value = seen.Entity });
            }
        }
    }
}
