using Zeph.Online.Rooms;

namespace Zeph.Net.Movement;

/// <summary>Sends or receives the state of something that a pawn carries, in one byte.</summary>
public abstract class SocketNetworkController : NetworkController
{
    protected byte Input, Output;

    public sealed override void Send(ref StateStream stream) => stream.Transfer(ref Output);

    protected sealed override bool TryReceive(ref StateStream stream, int timestamp)
    {
        byte code = 0;
        stream.Transfer(ref code);
        Input = stream.IsSpoilt ? Input : code;
        return !stream.IsSpoilt;
    }
}

/// <summary>Sends or receives where a turret points.</summary>
public sealed class WeaponNetworkController(SphereDistributionConfig directions) : SocketNetworkController
{
    Vector3? _PreviousOutputRotation;
    byte? _PreviousInputEncodedRotation;
    Vector3 _PreviousInputRotation;

    protected override int LagMilliseconds => 750;

    public override void Write(World world, Entity entity)
    {
        if (!world.TryGet(entity, out NetworkRotationOutput turret))
            return;
        if (turret.Rotation != _PreviousOutputRotation)
            Output = Rotations.Euler(turret.Rotation).Forward().EncodeNormalizedVector(directions);
        _PreviousOutputRotation = turret.Rotation;
        Written = true;
    }

    public override void Read(World world, Entity entity)
    {
        if (!world.Has<NetworkRotationInput>(entity) || Input >= directions.GlobalPointArray.Count)
            return;
        if (Input != _PreviousInputEncodedRotation)
            _PreviousInputRotation = Rotations.Look(Input.DecodeNormalizedVector(directions)).ToEuler();
        _PreviousInputEncodedRotation = Input;
        world.Get<NetworkRotationInput>(entity) = new NetworkRotationInput { Rotation = _PreviousInputRotation, ShouldUpdate = !Lag };
    }
}

/// <summary>Sends or receives whether a transport helicopter lets its load down, and whether it is on its way home.</summary>
public sealed class HelicopterLandingLauncherNetworkController : SocketNetworkController
{
    const byte PlayAnimation = 1, ReturnPhase = 2;

    protected override int LagMilliseconds => 2000;

    public override void Write(World world, Entity entity)
    {
        var rope = world.Get<NetworkHelicopterLandingOutput>(entity);
        Output = (byte)((rope.PlayAnimation ? PlayAnimation : 0) | (rope.ReturnPhase ? ReturnPhase : 0));
        Written = true;
    }

    public override void Read(World world, Entity entity)
    {
        ref var rope = ref world.Get<NetworkHelicopterLandingInput>(entity);
        rope.PlayAnimation = (Input & PlayAnimation) != 0;
        rope.ReturnPhase = (Input & ReturnPhase) != 0;
        rope.ShouldUpdate = !Lag;
    }
}
