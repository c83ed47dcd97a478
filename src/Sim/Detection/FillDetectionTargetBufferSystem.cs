using System.Runtime.InteropServices;
using Quill.EcsView;
using Quill.Protocol;

namespace Zeph.Detection;

/// <summary>Lists for each observer the enemies that are near enough to be worth a look.</summary>
public sealed class FillDetectionTargetBufferSystem : EntitySystem
{
    /// <summary>Metres beyond which nothing is seen, whatever its stats say.</summary>
    public const int MAX_POSSIBLE_DISTANCE = 500;

    static readonly Query _Detectable = Query.All<TeamData, DetectableTag, View, TransformData, GameEntityId>().None<DeadTag, VirtualTag>();

    // Wrecks and missiles carry the list too, but they never look.
    static readonly Query _Observers = Query.All<DetectionTarget, TeamData, TransformData>().None<DeadTag, ProjectileTag>();

    readonly List<(DetectionTarget Target, Vector3 Position, byte Team)> _PossiblesTarget = [];

    protected override void OnUpdate()
    {
        _PossiblesTarget.Clear();
        foreach (var entity in World.Each(_Detectable))
        {
            var target = new DetectionTarget { Entity = entity, ShortPlayerId = World.Get<GameEntityId>(entity).Id.GetShortPlayerId() };
            _PossiblesTarget.Add((target, World.Get<TransformData>(entity).Position, World.Get<TeamData>(entity).TeamID));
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
                    candidates.Add(possible.Target);
            }
        }
    }
}
