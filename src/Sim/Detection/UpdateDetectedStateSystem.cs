namespace Zeph.Detection;

/// <summary>
/// Gives sightings a memory: what a side has seen stays detected for its detection time, which also bridges the steps in which nobody
/// looks for it. An enemy of the local player leaves a ghost where the memory ends.
/// </summary>
public sealed class UpdateDetectedStateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        byte localTeam = World.Singleton<LocalPlayerData>().Team;
        foreach (var entity in World.Each<DetectionData, TransformData, Detected>())
        {
            var detections = World.Buffer<Detected>(entity);
            if (detections.IsEmpty)
                continue;

            CountDown(detections);
            if (detections.IsEmpty && !World.Has<ProjectileTag>(entity) && World.TeamOf(entity) != localTeam)
                World.LeaveGhost(entity, World.Get<DetectionData>(entity).GhostTime);
        }

        foreach (var side in World.Each<TeamData, TeamVisionTarget>())
        {
            byte team = World.TeamOf(side);
            foreach (var target in World.Buffer<TeamVisionTarget>(side))
                Refresh(target.Value, team, new Detected { DetectedByShortPlayerId = Detected.Nobody, DetectedByTeam = team });
        }

        foreach (var player in World.Each<TeamData, IdData, PlayerVisionTarget>())
        {
            byte team = World.TeamOf(player);
            byte id = World.Get<IdData>(player).ShortPlayerId;
            foreach (var target in World.Buffer<PlayerVisionTarget>(player))
                Refresh(target.Value, team, new Detected { DetectedByShortPlayerId = id, DetectedByTeam = Detected.Nobody });
        }
    }

    void CountDown(Buffer<Detected> detections)
    {
        for (int i = detections.Count - 1; i >= 0; i--)
        {
            detections[i].DetectionTime -= DeltaTime;
            if (detections[i].DetectionTime <= 0)
                detections.RemoveAt(i);
        }
    }

    void Refresh(Entity target, byte observingTeam, Detected fresh)
    {
        if (World.TeamOf(target) == observingTeam || !World.TryGetBuffer<Detected>(target, out var detections))
            return;

        World.Remove<LocalGhostData>(target);
        fresh.DetectionTime = World.Get<DetectionData>(target).DetectionTime;
        foreach (ref var known in detections)
        {
            if (known.DetectedByShortPlayerId == fresh.DetectedByShortPlayerId && known.DetectedByTeam == fresh.DetectedByTeam)
            {
                known = fresh;
                return;
            }
        }
        detections.Add(fresh);
    }
}
