namespace Zeph.Net;

/// <summary>Copies the room's clock into <see cref="ServerTime"/>.</summary>
public sealed class ServerTimeSystem : EntitySystem
{
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;

    protected override void OnCreate() => World.Create(new ServerTime());

    protected override void OnUpdate() => World.Singleton<ServerTime>()
        .Advance(_TimeSynchronizationService.CurrentServerTimestamp, _TimeSynchronizationService.CurrentRoomTimestamp);
}
