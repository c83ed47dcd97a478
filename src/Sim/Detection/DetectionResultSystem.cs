using System.Runtime.InteropServices;
using Quill.Protocol;

namespace Zeph.Detection;

/// <summary>
/// Lists for each unit everything that its side may see, each thing once: its own team with all that it has fired, the enemies that the
/// team holds detected, and the enemy projectiles that its player holds detected. A wreck's detections no longer change, so those who saw
/// it die also see it sink.
/// </summary>
/// <remarks>
/// Enemies are listed by their detections, not by this frame's sightings. During the match every sighting is a detection; before and after
/// it nothing is remembered, and a bare sighting, which lasts one step in ten, would make the enemy flicker.
/// </remarks>
public sealed class DetectionResultSystem : EntitySystem
{
    /// <summary>Excludes missiles: they carry the list too, but nobody reads theirs, and each new one would have to grow it.</summary>
    static readonly Query _Viewers = Query.All<TeamData, GameEntityId, ResultVisibleTarget>().None<ProjectileTag>();

    readonly List<ResultVisibleTarget>[] _ByTeam = Lists(TeamVisionSystem.Teams);
    readonly List<ResultVisibleTarget>[] _ByPlayer = Lists(GameEntityIdExtension.MaxPlayers);

    protected override void OnUpdate()
    {
        foreach (var list in _ByTeam)
            list.Clear();
        foreach (var list in _ByPlayer)
            list.Clear();

        GatherOwn();
        GatherDetected();
        foreach (var viewer in World.Each(_Viewers))
        {
            var result = World.Buffer<ResultVisibleTarget>(viewer);
            result.Clear();
            byte team = World.TeamOf(viewer);
            if (team >= _ByTeam.Length)
                continue;

            result.AddRange(CollectionsMarshal.AsSpan(_ByTeam[team]));
            result.AddRange(CollectionsMarshal.AsSpan(_ByPlayer[World.Get<GameEntityId>(viewer).Id.GetShortPlayerId()]));
        }
    }

    static List<ResultVisibleTarget>[] Lists(int count) => [.. Enumerable.Range(0, count).Select(_ => new List<ResultVisibleTarget>())];

    static void Add(List<ResultVisibleTarget>[] lists, byte key, Entity entity)
    {
        if (key < lists.Length)
            lists[key].Add(new ResultVisibleTarget { Entity = entity });
    }

    void GatherOwn()
    {
        foreach (var side in World.Each<TeamData, TeamVisionTarget>())
        {
            byte team = World.TeamOf(side);
            foreach (var target in World.Buffer<TeamVisionTarget>(side))
            {
                if (World.TeamOf(target.Value) == team)
                    Add(_ByTeam, team, target.Value);
            }
        }

        foreach (var player in World.Each<TeamData, IdData, PlayerVisionTarget>())
        {
            byte team = World.TeamOf(player);
            foreach (var target in World.Buffer<PlayerVisionTarget>(player))
            {
                // A missile that can be shot down is an observer, and therefore in its team's list already.
                if (World.TeamOf(target.Value) == team && !World.Has<SelfVisibleTarget>(target.Value))
                    Add(_ByTeam, team, target.Value);
            }
        }
    }

    void GatherDetected()
    {
        foreach (var entity in World.Each<Detected>())
        {
            foreach (var detection in World.Buffer<Detected>(entity))
            {
                if (detection.DetectedByShortPlayerId == Detected.Nobody)
                    Add(_ByTeam, detection.DetectedByTeam, entity);
                else
                    Add(_ByPlayer, detection.DetectedByShortPlayerId, entity);
            }
        }
    }
}
