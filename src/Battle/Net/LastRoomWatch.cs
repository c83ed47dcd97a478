/*
 * Opens a line of its own to the host of rooms if a kept match names a room, and asks for the room
 * list on connecting and then about every ten seconds. Update polls the line each frame, which
 * brings in the answers. The first readable list without the kept room ends the watch and fires
 * LastBattleOverSignal.
 */
using Quill.Net;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.Transport;
using Zeph.Online;
using Zeph.Online.Matchmaking;

namespace Zeph.Net;

/// <summary>
/// While the port offers the way back to a battle, it asks the host of rooms whether that battle is still there: the servers may have been
/// restarted.
/// </summary>
public sealed class LastRoomWatch : ILoadableService, IUnloadableService
{
    const double AskEverySeconds = 10;

    [Dependency] readonly PhotonConnectionSettings _PhotonConnectionSettings = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    RoomConnection? _Connection;
    double _NextQuestion;

    /// <summary>
    /// Built on first use, because the session is injected only after construction.
    /// </summary>
    KeptMatch Kept => field ??= new KeptMatch(_Session.Server);

    public void Load()
    {
        if (Kept.RoomName is null)
            return;
        _Connection = new RoomConnection(
            _PhotonConnectionSettings.ServerAddress, _PhotonConnectionSettings.PhotonPort, () => _Session.Ticket);
        _Connection.Connected += Ask;
        _Connection.Received += OnPacket;
        _VantorEventProvider.OnUpdate += Update;
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= Update;
        _Connection?.Dispose();
        _Connection = null;
    }

    void Update()
    {
        _Connection!.Poll();
        // Poll may deliver a list that leads to Unload, so the connection can be null by now.
        if (_Connection?.Peer is not null && Clock.Current.RealTime >= _NextQuestion)
            Ask();
    }

    void Ask()
    {
        _NextQuestion = Clock.Current.RealTime + AskEverySeconds;
        _Connection!.Peer!.SendPacket(RoomPacket.Lobby, [], reliable: true);
    }

    void OnPacket(RoomPacket kind, byte[] body)
    {
        // A list that cannot be read proves nothing about the room, so the watch goes on.
        if (kind is not RoomPacket.Lobby || RoomWire.Read<RoomList>(body) is not { } rooms)
            return;
        if (Kept.RoomName is { } room && rooms.Names.Contains(room))
            return;
        // The watch stops before it fires, so that no later list fires the signal again.
        Unload();
        _SignalBus.FireSignal(new LastBattleOverSignal());
    }
}
