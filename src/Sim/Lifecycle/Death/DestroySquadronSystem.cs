namespace Zeph.Lifecycle.Death;

/// <summary>Drops the dead from their squadrons, and ends a squadron that has nobody left.</summary>
public sealed class DestroySquadronSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each<SquadronTag, SquadronParticipantElement>())
        {
            var members = World.Buffer<SquadronParticipantElement>(squadron);
            members.RemoveAll(World, static (world, member) => !world.IsLiving(member.Entity));

            if (members.IsEmpty)
                World.Add<RemoveTag>(squadron);
        }
    }
}
