/*
 * Keeps a landed group acting through its first member. Each update drops lost members before
 * anything else, so that index 0 is a living vehicle when Lead reads it, and the next in the
 * buffer takes over when the first is lost. Lead then spreads the leader's control state, aim,
 * trigger and weapon group, and moves the group to the mean position.
 */
namespace Zeph.Air.Landing;

/// <summary>The vehicles of a landing fight as one: all aim and fire as the first of them does. The group is in their middle.</summary>
public sealed class LandingGroupUpdateSystem : EntitySystem
{
    static readonly Query _Groups = Query.All<SquadronTag, LandingGroupTag, TransformData, SquadronParticipantElement>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            var members = World.Buffer<SquadronParticipantElement>(group);
            members.RemoveAll(World, static (world, member) => !world.IsLiving(member.Entity) || !world.Has<LandingGroupMember>(member.Entity));

            if (members.IsEmpty)
                World.Add<RemoveTag>(group);
            else
                Lead(group, members);
        }
    }

    void Lead(Entity group, Buffer<SquadronParticipantElement> members)
    {
        var leader = members[0].Entity;
        bool isControlled = World.Has<ControlTag>(leader);
        World.Add<SquadronLeaderTag>(leader);
        World.Mark<ControlSquadronTag>(group, isControlled);

        var sum = Vector3.Zero;
        foreach (var member in members)
        {
            // The leader passes through here as well; its offset from itself is zero, so its own
            // sight stays where it was.
            Follow(member.Entity, leader);
            World.Mark<ControlSquadronParticipantTag>(member.Entity, isControlled);
            sum += World.Get<TransformData>(member.Entity).Position;
        }
        // OnUpdate calls Lead only with members left, so the count is never zero.
        World.Get<TransformData>(group).Position = sum / members.Count;
    }

    void Follow(Entity member, Entity leader)
    {
        World.Get<TargetData>(member) = World.Get<TargetData>(leader);
        var sight = World.Get<SightData>(leader);
        // The sight keeps its place relative to the vehicle, while the target is shared unchanged.
        // With the leader at x 10, its sight at 12 and a member at 14, the member's sight lands at
        // 16.
        sight.Position += World.Get<TransformData>(member).Position - World.Get<TransformData>(leader).Position;
        World.Get<SightData>(member) = sight;
        World.Get<FireData>(member).Fire = World.Get<FireData>(leader).Fire;
        World.ShareWeaponGroup(leader, member);
    }
}
