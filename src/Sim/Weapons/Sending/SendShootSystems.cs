/*
 * Turns the shot and feedback records that weapons leave in the world into signals on the bus. The
 * base system walks the records of its type, marks each for removal and hands it to Send, which a
 * sealed subclass fills in for one kind. Shot records become a ShootData built by Shots.Of, with
 * extra values serialized into it by With where a pose is not enough. Everything goes out through
 * Shots.Announce, which logs a listener's exception instead of passing it on.
 */
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Weapons.Sending;

/// <summary>Announces this frame's records of one kind on the bus, each once. Listeners make the shot and report it to the room.</summary>
public abstract class SendRecordSystem<TRecord> : EntitySystem where TRecord : IComponent
{
    [Dependency] protected readonly SignalBus _SignalBus = null!;

    protected abstract void Send(in TRecord record);

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<TRecord>())
        {
            // Marked before Send, so a record is still removed if Send throws, for instance while
            // its attached data is serialized.
            World.Add<RemoveTag>(entity);
            Send(World.Get<TRecord>(entity));
        }
    }
}

public sealed class SendTurretShootSystem : SendRecordSystem<TurretShootData>
{
    protected override void Send(in TurretShootData record)
    {
        var shot = Shots.Of(record.Position, record.Rotation, record.ShootTimestamp, record.ProjectileId);
        // Shots.Of does not take this flag, so it must be set before the shot is announced.
        shot.IsFakeShot = record.IsFakeShot;
        _SignalBus.Announce(shot);
    }
}

public sealed class SendRocketShootSystem : SendRecordSystem<RocketShootData>
{
    protected override void Send(in RocketShootData record)
    {
        // Needs both flags: a heavy rocket of another player, or a light one of this player, gives
        // only the shot below.
        if (record is { IsHeavyRocket: true, LocalPlayerShoot: true })
            _SignalBus.Announce(new LocalPlayerRocketLaunchSignal());

        var shot = Shots.Of(record.Position, record.Rotation, record.ShootTimestamp, record.ProjectileId);
        // The flag also picks the payload: a heavy rocket carries a fixed point, the others a
        // target's id and an offset.
        _SignalBus.Announce(record.IsHeavyRocket
            ? shot.With(new HeavyRocketShootAttachedData { TargetPosition = record.TargetPosition })
            : shot.With(new RocketShootAttachedData { OffsetFraction = record.OffsetFraction, TargetId = record.TargetId }));
    }
}

public sealed class SendUnguidedTorpedoShootSystem : SendRecordSystem<UnguidedTorpedoShootData>
{
    protected override void Send(in UnguidedTorpedoShootData record)
    {
        var course = new UnguidedTorpedoShootAttachedData
        {
            Direction = record.Direction,
            RootPosition = record.RootPosition,
            RootOffset = record.RootOffset,
            Height = record.Height,
        };
        _SignalBus.Announce(Shots.Of(record.Position, record.Rotation, record.ShootTimestamp, record.ProjectileId).With(course));
    }
}

public sealed class SendNavalMineShootSystem : SendRecordSystem<NavalMineShootData>
{
    /// <summary>
    /// A mine's record holds no rotation, so zero is sent, and nothing is attached.
    /// </summary>
    protected override void Send(in NavalMineShootData record) =>
        _SignalBus.Announce(Shots.Of(record.Position, rotation: Vector3.Zero, record.ShootTimestamp, record.ProjectileId));
}

public sealed class SendAirbombShootSystem : SendRecordSystem<AirbombShootData>
{
    protected override void Send(in AirbombShootData record)
    {
        var release = new AirbombShootAttachedData { Speed = record.Speed };
        _SignalBus.Announce(Shots.Of(record.Position, record.Rotation, record.ShootTimestamp, record.ProjectileId).With(release));
    }
}

/// <summary>Every shot of the player gives a haptic pulse; a heavy rocket also shakes the camera.</summary>
public sealed class SendFeedbackSignalSystem : SendRecordSystem<FeedbackSignalData>
{
    const float HeavyRocketShakeSeconds = 0.25f;

    protected override void Send(in FeedbackSignalData record)
    {
        _SignalBus.Announce(new HapticFeedbackSignal());
        // The pulse has gone out by now, and a listener failing on it does not stop the shake.
        if (record.IsHeavyRocket)
            _SignalBus.Announce(new ImpactFeedbackSignal(HeavyRocketShakeSeconds));
    }
}
