/*
 * Keeps a squadron's followers in step with the member at index 0. OnUpdate pairs each member with
 * the formation place of the same index, and Follow copies the leader's MoveData, then adds a
 * level impulse towards that place to take out the drift that copied input leaves.
 */
using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>The helicopters of a squadron copy their leader's stick, and each is drawn to its place in the formation.</summary>
public sealed class HelicopterSquadronMoveSystem : EntitySystem
{
    /// <summary>In newtons.</summary>
    const float MaxPull = 50;

    static readonly Query _Squadrons = Query.All<FlySquadronTag, HelicopterTag, SquadronParticipantElement, SquadronFormationElement>();
    /// <summary>
    /// A helicopter drops out of formation flying while it leads, while it has IndependentMove,
    /// which a granted landing adds, or while BlockSpawnData still holds it for take-off.
    /// </summary>
    static readonly Query _Followers = Query.All<HelicopterMovementData>().None<SquadronLeaderTag, IndependentMove, BlockSpawnData>();

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_Squadrons))
        {
            var members = World.Buffer<SquadronParticipantElement>(squadron);
            var places = World.Buffer<SquadronFormationElement>(squadron);
            for (int index = 0; index < Math.Min(members.Count, places.Count); index++)
            {
                var member = members[index].Entity;
                if (World.Matches(member, _Followers))
                    Follow(member, members[0].Entity, World.PositionOf(places[index].Entity));
            }
        }
    }

    void Follow(Entity member, Entity leader, Vector3 place)
    {
        World.Get<MoveData>(member) = World.Get<MoveData>(leader);

        var body = World.Body(member);
        var gap = (place - World.PositionOf(member)).WithY(0);
        var direction = gap.Normalized();
        float rate = MathF.Abs(Vector3.Dot(body.Velocity.Linear - World.Get<BodyVelocity>(leader).Linear, direction));
        float pull = World.Get<HelicopterMovementData>(member).CompensateController.Step(gap.Length(), rate);
        // The limit applies to the force, before time turns it into an impulse: a pull of 80 is
        // cut to 50, which over 0.02 s gives 1 newton-second.
        body.ApplyImpulse(direction * (Maths.Clamp(pull, -MaxPull, MaxPull) * DeltaTime));
    }
}
