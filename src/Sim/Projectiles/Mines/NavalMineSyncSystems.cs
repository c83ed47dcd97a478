using System.Buffers;
using MessagePack;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Serialization;
using Quill.Signals;
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Mines;

/// <summary>Records, once, which ship one of this client's mines has found, and when.</summary>
public sealed class CreateSyncNavalMineRequestSystem : EntitySystem
{
    static readonly Query _Found = Query.All<NavalMineProjectileTag, NavalMineSyncRequestData, LocalTag>().None<SearchTargetNavalMineTag>();

    /// <summary>The records of one frame, one after the other. They are sent in the same frame.</summary>
    readonly ArrayBufferWriter<byte> _Records = new(64);

    protected override void OnUpdate()
    {
        _Records.ResetWrittenCount();
        foreach (var mine in World.Each(_Found))
        {
            int start = _Records.WrittenCount;
            var waking = new NavalMineAttachedData
            {
                ActivatedTimestamp = World.Singleton<ServerTime>().ServerTimestamp,
                TargetGameId = World.Get<NavalMineSyncRequestData>(mine).TargetGameId,
            };
            MessagePackSerializer.Serialize(_Records, waking, MessagePackFormat.Options);
            Later.Create(new SendSyncProjectileData
            {
                SyncProjectileGameId = World.Get<GameEntityId>(mine).Id,
                SyncData = _Records.WrittenMemory[start..],
            });
            Later.Disable<NavalMineSyncRequestData>(mine);
        }
    }
}

/// <summary>Tells the room of a change in a projectile. This client learns of it the same way as the others do.</summary>
public sealed class SendSyncProjectileDataSystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var request in World.Each<SendSyncProjectileData>())
        {
            var change = World.Get<SendSyncProjectileData>(request);
            World.Add<RemoveTag>(request);
            var data = new ProjectileSyncData { GameId = change.SyncProjectileGameId, AttachedData = change.SyncData.ToArray() };
            _MessageSender.SendMessage(new ProjectileSyncMessage { ProjectileSyncData = data }, reliable: true);
            _SignalBus.FireSignal(data);
        }
    }
}

/// <summary>Wakes a mine. Its fuse counts from the moment of the find, so it bursts at the same time on every client.</summary>
public sealed class ApplySyncNavalMineProjectileSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var mine in World.Each<NavalMineProjectileTag, ProjectileSyncAttachedData>())
        {
            var bytes = World.Get<ProjectileSyncAttachedData>(mine).AttachedData;
            World.Remove<ProjectileSyncAttachedData>(mine);
            if (bytes.TryDecode(out NavalMineAttachedData waking))
                Wake(mine, waking);
            else
                World.Discard(mine, "the news of its target cannot be read");
        }
    }

    void Wake(Entity mine, NavalMineAttachedData waking)
    {
        int elapsed = Maths.TicksBetween(waking.ActivatedTimestamp, World.Singleton<ServerTime>().ServerTimestamp);
        ref var fuse = ref World.Get<DelayCastingHitData>(mine);
        fuse.DelayTime = fuse.OriginDelay - Math.Max(elapsed, 0).TicksToSeconds();

        if (World.Find<GameEntityId>(waking.TargetGameId) is { IsNull: false } ship)
            World.Get<ProjectileTrajectorySourceTargetData>(mine) = new ProjectileTrajectorySourceTargetData { Target = ship };
        World.Enable<NavalMineActivatedTag>(mine);
        World.Enable<DelayCastingHitTag>(mine);
        World.Disable<SearchTargetNavalMineTag>(mine);

        // Otherwise a client that takes the mine over would report it to the room again.
        World.Disable<NavalMineSyncRequestData>(mine);
    }
}
