using Quill.Net;
using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>Says when a room has been entered, and when it has been left for good.</summary>
public sealed class RoomLifeCycleService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IGameServer _GameServer = null!;

    public void Load() => _SignalBus.FireSignal(new SetRoomDataSignal(_GameServer.CurrentRoomName));

    public void Unload() => _SignalBus.FireSignal(new ClearRoomDataSignal());
}
