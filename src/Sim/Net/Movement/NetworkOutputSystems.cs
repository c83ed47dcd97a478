using Vantor.Bodies;

namespace Zeph.Net.Movement;

/// <summary>Records the pose and motion of this client's pawns at the end of the frame.</summary>
public sealed class PrepareNetworkMovementOutputSystem : EntitySystem
{
    static readonly Query _Pawns = Query.All<NetworkController, LocalTag, NetworkMovementOutput, BodyVelocity>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Pawns))
        {
            var body = World.Body(pawn);
            ref var movement = ref World.Get<NetworkMovementOutput>(pawn).Data;
            movement.Position = body.Transform.Position;
            movement.Rotation = body.Transform.Rotation;
            movement.Velocity = body.Velocity.Linear;
            movement.AngularVelocity = body.WorldAngularVelocity;
        }
    }
}

/// <summary>Records where the turrets of this client point.</summary>
public sealed class PrepareNetworkRotationOutputSystem : EntitySystem
{
    static readonly Query _Turrets = Query.All<NetworkController, LocalTag, RotationBufferData, NetworkRotationOutput>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turrets))
            World.Get<NetworkRotationOutput>(turret).Rotation = World.Get<RotationBufferData>(turret).XYZ;
    }
}

/// <summary>Hands this client's states to their controllers, and takes those of the other clients from theirs.</summary>
public sealed class NetworkSynchronizationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var own in World.Each<NetworkController, LocalTag>())
            World.Get<NetworkController>(own).Write(World, own);
        foreach (var remote in World.Each<NetworkController, RemoteTag>())
            World.Get<NetworkController>(remote).Read(World, remote);
    }
}
