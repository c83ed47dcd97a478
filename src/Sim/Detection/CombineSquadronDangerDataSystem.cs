namespace Zeph.Detection;

/// <summary>A missile that flies at one member of a squadron alarms them all.</summary>
public sealed class CombineSquadronDangerDataSystem : EntitySystem
{
    static readonly Query _Watching = Query.All<ProjectileDangerAlertData, LocalTag>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each<SquadronTag, SquadronParticipantElement>())
        {
            var members = World.Buffer<SquadronParticipantElement>(squadron);
            int total = 0;
            foreach (var member in members)
            {
                if (World.Matches(member.Entity, _Watching))
                    total += World.Get<ProjectileDangerAlertData>(member.Entity).MissileDangers;
            }

            foreach (var member in members)
            {
                if (total > 0 && World.Matches(member.Entity, _Watching))
                    World.Get<ProjectileDangerAlertData>(member.Entity).MissileDangers = total;
            }
        }
    }
}
