namespace Zeph.Lifecycle.Death;

/// <summary>Drops the dead from their squadrons, and ends a squadron that has nobody left.</summary>
public sealed class DestroySquadronSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each<SquadronTag, SquadronParticipantElement>())
        {
            var members = World.Buffer<SquadronParticipantElement>(squadron);
            for (int index = members.Count - 1; index >= 0; index--)
                if (!World.IsLiving(members[index].Entity))
                    members.RemoveAt(index);

            if (members.IsEmpty)
                World.Add<RemoveTag>(squadron);
        }
    }
}
