using System.Runtime.InteropServices;
using Quill.EcsView;
using Quill.Protocol;

namespace Zeph.Detection;

/// <summary>
/// Lists for each observer the enemies that are near enough to be worth a look. Looks are expensive, so each fixed step lists the units of
/// one player only, and everybody is looked for three times a second.
/// </summary>
public sealed class FillDetectionTargetBufferSystem : EntitySystem
{
    /// <summary>Metres beyond which nothing is seen, whatever its stats say.</summary>
    public const int MAX_POSSIBLE_DISTANCE = 500;

    static readonly Query _Detectable = Query.All<TeamData, DetectableTag, View, TransformData, GameEntityId>().None<DeadTag, VirtualTag>();

    /// <summary>Excludes wrecks and missiles: they carry the list too, but they never look.</summary>
    static readonly Query _Observers = Query.All<DetectionTarget, TeamData, TransformData>().None<DeadTag, ProjectileTag>();

    readonly List<(Entity Entity, Vector3 Position, byte Team)> _PossiblesTarget = [];
    uint _Counter;

    protected override void OnUpdate()
    {
        _Counter++;
        uint player = _Counter % PlayerTurns.Count;
        _PossiblesTarget.Clear();
        foreach (var entity in World.Each(_Detectable))
        {
            if (World.Column<GameEntityId>()[entity].Id.GetShortPlayerId() == player)
                _PossiblesTarget.Add((entity, World.Get<TransformData>(entity).Position, World.Get<TeamData>(entity).TeamID));
        }

        foreach (var observer in World.Each(_Observers))
        {
            var position = World.Get<TransformData>(observer).Position;
            byte team = World.Get<TeamData>(observer).TeamID;
            var candidates = World.Buffer<DetectionTarget>(observer);
            candidates.Clear();
            candidates.Reserve(_PossiblesTarget.Count);
            foreach (ref var possible in CollectionsMarshal.AsSpan(_PossiblesTarget))
            {
                bool isNear = Vector3.DistanceSquared(position, possible.Position) <= MAX_POSSIBLE_DISTANCE * MAX_POSSIBLE_DISTANCE;
                if (isNear && possible.Team != team)
                    candidates.Add(new DetectionTarget { Entity = possible.Entity });
            }
        }
    }
}
