namespace Zeph.Net.Movement;

/// <summary>Everything that any kind of pawn may send. Each kind sends only the fields that it needs.</summary>
public struct NetworkData
{
    public Vector3 Position;

    /// <summary>In degrees; most kinds send only the heading.</summary>
    public Vector3 Rotation;
    public Vector3 Velocity;

    /// <summary>Radians a second about the world's axes.</summary>
    public Vector3 AngularVelocity;
    public bool Dive;
    public float Air;
    public bool LockDynamicAltitude;
    public float FlyAltitude;
}

/// <summary>Sends or receives the movement of one pawn.</summary>
public abstract class PawnNetworkController : NetworkController
{
    /// <summary>Before the first state, the age of the last: beyond what any system acts on.</summary>
    const int LongAgoMs = 60_000;

    protected NetworkData Input, Output;
    NetworkMovement _Movement = new() { Rotation = Quaternion.Identity, ReceiveTimestamp = unchecked(Clock.Current.TickCount - LongAgoMs) };
    bool _IsUnread, _WasRunElsewhere;

    protected sealed override int LagMilliseconds => 2000;

    /// <summary>Whether its height is part of its state; the sea decides that of a hull.</summary>
    protected abstract bool SendsHeight { get; }

    public override void Write(World world, Entity entity)
    {
        if (_WasRunElsewhere)
        {
            _WasRunElsewhere = false;
            if (!Lag)
                TakeOver(world, entity);
        }
        else if (world.Get<NetworkMovementOutput>(entity) is { IsEmpty: false, Data: var movement })
        {
            Output.Position = movement.Position;
            Output.Rotation = movement.Rotation.ToEuler();
            Output.Velocity = movement.Velocity;
            Output.AngularVelocity = movement.AngularVelocity;
            Written = true;
        }
    }

    public override void Read(World world, Entity entity)
    {
        world.Get<NetworkMovementInput>(entity) = new NetworkMovementInput { Data = _Movement, ShouldUpdate = !Lag, Received = _IsUnread };
        _IsUnread = false;
    }

    public sealed override void Send(ref StateStream stream) => Serialize(ref stream, ref Output);

    protected abstract void Serialize(ref StateStream stream, ref NetworkData data);

    protected sealed override bool TryReceive(ref StateStream stream, int timestamp)
    {
        NetworkData data = default;
        Serialize(ref stream, ref data);
        if (stream.IsSpoilt)
            return false;

        _Movement = new NetworkMovement
        {
            Position = data.Position,
            Rotation = Rotations.Euler(data.Rotation),
            Velocity = data.Velocity,
            AngularVelocity = data.AngularVelocity,
            ReceiveTimestamp = timestamp,
            DeltaPosition = Lag ? Vector3.Zero : data.Position - Input.Position,
        };
        Input = data;
        _IsUnread = true;
        _WasRunElsewhere = true;
        return true;
    }

    /// <summary>
    /// Takes the pawn over from another client, when a bot changes hands or its player is back. The pawn goes on from where all the others
    /// see it, which after a long silence is where it has drifted.
    /// </summary>
    protected virtual void TakeOver(World world, Entity entity)
    {
        var body = world.Body(entity);
        body.Velocity.Linear = _Movement.Velocity;
        var position = _Movement.Position + _Movement.Velocity * _Movement.AgeInSeconds();
        body.Transform.Position = SendsHeight ? position : position.WithY(body.Transform.Position.Y);
        body.Transform.Rotation = _Movement.Rotation;
    }
}

/// <summary>Sends or receives the movement of a surface ship or escort.</summary>
public sealed class ShipNetworkController : PawnNetworkController
{
    protected override bool SendsHeight => false;

    protected override void Serialize(ref StateStream stream, ref NetworkData data)
    {
        stream.Transfer(ref data.Rotation.Y);
        stream.Transfer(ref data.Position.X);
        stream.Transfer(ref data.Position.Z);
        stream.Transfer(ref data.Velocity.X);
        stream.Transfer(ref data.Velocity.Z);
        stream.Transfer(ref data.AngularVelocity.Y);
    }
}

public sealed class SubmarineNetworkController : PawnNetworkController
{
    protected override bool SendsHeight => false;

    public override void Write(World world, Entity entity)
    {
        base.Write(world, entity);
        Output.Dive = world.Get<ShipDiveData>(entity).Dive;
        Output.Air = world.Get<OxygenData>(entity).CurrentOxygen;
    }

    public override void Read(World world, Entity entity)
    {
        base.Read(world, entity);
        if (world.Get<NetworkMovementInput>(entity).Received)
            world.ResumeDive(entity, Input.Dive, Input.Air);
    }

    protected override void TakeOver(World world, Entity entity)
    {
        base.TakeOver(world, entity);
        world.ResumeDive(entity, Input.Dive, Input.Air);
    }

    protected override void Serialize(ref StateStream stream, ref NetworkData data)
    {
        stream.TransferPacked(ref data.Rotation.Y, StateStream.Far);
        stream.TransferPacked(ref data.Position.X, StateStream.Far);
        stream.TransferPacked(ref data.Position.Z, StateStream.Far);
        stream.TransferPacked(ref data.Velocity.X, StateStream.Slow);
        stream.TransferPacked(ref data.Velocity.Z, StateStream.Slow);
        stream.Transfer(ref data.Dive);
        stream.Transfer(ref data.AngularVelocity.Y);
        stream.TransferPacked(ref data.Air, StateStream.Far);
    }
}

public sealed class AirplaneNetworkController : PawnNetworkController
{
    protected override bool SendsHeight => true;

    public override void Write(World world, Entity entity)
    {
        if (!world.Has<KamikazeLocalHitTag>(entity))
            base.Write(world, entity);
    }

    protected override void Serialize(ref StateStream stream, ref NetworkData data)
    {
        stream.Transfer(ref data.Position.X);
        stream.Transfer(ref data.Position.Y);
        stream.Transfer(ref data.Position.Z);
        stream.TransferPacked(ref data.Rotation);
        stream.TransferPacked(ref data.Velocity);
        stream.TransferPacked(ref data.AngularVelocity);
    }
}

public sealed class HelicopterNetworkController : PawnNetworkController
{
    protected override bool SendsHeight => true;

    public override void Write(World world, Entity entity)
    {
        base.Write(world, entity);
        Output.LockDynamicAltitude = world.Has<LockDynamicAltitudeTag>(entity);
        Output.FlyAltitude = world.Get<HelicopterAltitudeData>(entity).FlyAltitude;
    }

    public override void Read(World world, Entity entity)
    {
        base.Read(world, entity);
        if (Lag)
            return;
        world.Get<HelicopterAltitudeData>(entity).FlyAltitude = Input.FlyAltitude;
        world.Mark<LockDynamicAltitudeTag>(entity, Input.LockDynamicAltitude);
    }

    protected override void Serialize(ref StateStream stream, ref NetworkData data)
    {
        stream.TransferPacked(ref data.Position);
        stream.TransferPacked(ref data.Rotation.Y, StateStream.Far);
        stream.TransferPacked(ref data.Velocity.X, StateStream.Slow);
        stream.TransferPacked(ref data.Velocity.Z, StateStream.Slow);
        stream.Transfer(ref data.LockDynamicAltitude);
        stream.TransferPacked(ref data.FlyAltitude, StateStream.Far);
    }
}

public sealed class LandingVehicleNetworkController : PawnNetworkController
{
    protected override bool SendsHeight => true;

    protected override void Serialize(ref StateStream stream, ref NetworkData data)
    {
        stream.TransferPacked(ref data.Position);
        stream.TransferPacked(ref data.Rotation);
    }
}
