/*
 * Each update drops members that are dead or have lost their SquadronMemberTag, then makes the
 * first one left the leader, or marks an empty squadron for removal. Lead moves the formation to
 * the leader and writes the move task, sight, target and fire state of each member from the
 * leader's. AirplaneMoveControlSystem reads that task to hold airplanes in their slots.
 */
using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>
/// Keeps flying squadrons in order. The first member leads and carries the formation along; all look, aim and fire as the leader does.
/// </summary>
public sealed class SquadronFlySystem : EntitySystem
{
    static readonly Query _Squadrons =
        Query.All<SquadronTag, FlySquadronTag, SquadronParticipantElement, SquadronFormationElement, TransformData>();

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_Squadrons))
        {
            var members = World.Buffer<SquadronParticipantElement>(squadron);
            members.RemoveAll(World, static (world, member) => !world.IsLiving(member.Entity) || !world.Has<SquadronMemberTag>(member.Entity));

            if (members.IsEmpty)
                World.Add<RemoveTag>(squadron);
            else
                Lead(squadron, members[0].Entity);
        }
    }

    void Lead(Entity squadron, Entity leader)
    {
        // In AirplaneMoveControlSystem this tag takes an airplane out of the slot keepers and lets
        // it follow its own throttle.
        World.Add<SquadronLeaderTag>(leader);
        var pose = World.Get<TransformData>(leader);
        ref var formation = ref World.Get<TransformData>(squadron);
        formation.Position = pose.Position;
        // Only the heading is taken over, so the formation stays level while its leader banks or
        // dives.
        formation.Rotation = Rotations.Euler(0, pose.Rotation.ToEuler().Y, 0);

        bool isControlled = World.Has<ControlTag>(leader);
        World.Mark<ControlSquadronTag>(squadron, isControlled);

        var sight = SightOf(leader, pose);
        var velocity = World.Get<BodyVelocity>(leader);
        var members = World.Buffer<SquadronParticipantElement>(squadron);
        var slots = World.Buffer<SquadronFormationElement>(squadron);
        for (int index = 0; index < members.Count; index++)
        {
            var member = members[index].Entity;
            // Members beyond the last slot share it: with 3 slots, indices 3 and 4 both get slot
            // 2. The buffer must hold at least one slot.
            var slot = World.PositionOf(slots[Math.Min(index, slots.Count - 1)].Entity);
            World.Get<SquadronParticipantMoveTaskData>(member) = new SquadronParticipantMoveTaskData
            {
                LookDirection = sight.Forward,
                TargetPosition = slot,
                LeaderEntity = leader,
                LeaderAngularVelocity = velocity.Angular,
                LeaderLinearVelocity = velocity.Linear,
                Offset = formation.Rotation.Inverse().Rotate(slot - pose.Position),
            };
            World.Get<SightData>(member) = sight with { Position = World.Get<TransformData>(member).Position };
            ShareWeapons(leader, member);
            World.Mark<ControlSquadronParticipantTag>(member, isControlled);
        }
    }

    /// <summary>A new leader has no sight until the camera or its tree gives it one.</summary>
    SightData SightOf(Entity leader, in TransformData pose)
    {
        var sight = World.Get<SightData>(leader);
        // Lead also stores the result in the leader, so the fallback is taken once and then stands
        // until other code writes the sight. Its Position may stay zero, as Lead sets that for
        // each member.
        return sight.Forward == Vector3.Zero ? new SightData { Forward = pose.Forward, Right = pose.Right, Up = pose.Up } : sight;
    }

    void ShareWeapons(Entity leader, Entity member)
    {
        World.Get<TargetData>(member) = World.Get<TargetData>(leader);
        World.Get<FireData>(member).Fire = World.Get<FireData>(leader).Fire;
        World.ShareWeaponGroup(leader, member);
    }
}
