/*
 * Announces the current room's name once on load through SetRoomDataSignal, from which
 * RoomDataService keeps a team battle's match unless the name is empty.
 */
using Quill.Net;
using Quill.Services;
using Quill.Signals;

namespace Zeph.Net;

/// <summary>Says when a room has been entered.</summary>
public sealed class RoomLifeCycleService : ILoadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IGameServer _GameServer = null!;

    public void Load() => _SignalBus.FireSignal(new SetRoomDataSignal(_GameServer.CurrentRoomName));
}
