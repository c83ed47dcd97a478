using Vantor.Bodies;

namespace Zeph.Air;

/// <summary>Gives every living pawn the velocity that it had when the frame began, for systems that run before the bodies move.</summary>
public sealed class CalculatePawnVelocitySystem : EntitySystem
{
    static readonly Query _Pawns = Query.All<BodyVelocity, VelocityData>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Pawns))
            World.Get<VelocityData>(pawn).Velocity = World.Get<BodyVelocity>(pawn).Linear;
    }
}
