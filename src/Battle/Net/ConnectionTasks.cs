using Quill.Hosting;
using Quill.Messaging;
using Quill.Net;
using Quill.Online.Rooms;
using Quill.Signals;
using Quill.Tasks;
using Quill.Toolbox;
using Zeph.Analytics;
using Zeph.Core;
using Zeph.Core.Worlds;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;

namespace Zeph.Net;

/// <summary>Makes a host of rooms this battle's server.</summary>
public abstract class InitializeServer<THost> : AutoCompletedTask
    where THost : class, IGameServer, IMessageSender, INetworkMessageSender<ClientMessageParameters>, new()
{
    [Dependency] protected readonly Container Container = null!;

    protected override void AutoCompletedRun()
    {
        var host = new THost();
        Container
            .RegisterSingleton<ClientMessagePreprocessor>()
            .RegisterInstance(host)
            .RegisterInstance<INetworkMessageSender<ClientMessageParameters>>(host)
            .RegisterInstance<IMessageSender>(host)
            .RegisterInstance<IGameServer>(host)
            .Inject(host);
    }
}

/// <summary>The host on the network.</summary>
public sealed class InitializePhotonServer : InitializeServer<PhotonVantorClient>;

/// <summary>The host inside the game, which also runs the room.</summary>
public sealed class InitializeOfflineServer : InitializeServer<OfflineGameServer>
{
    protected override void AutoCompletedRun()
    {
        Container.RegisterSingleton<Quill.Room.IServicesProvider, Quill.Referee.DefaultServicesProvider>();
        base.AutoCompletedRun();
    }
}

/// <summary>Begins to connect, and does not wait for it.</summary>
public sealed class ConnectToGameServer(bool joinLobby) : AutoCompletedTask
{
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;

    protected override void AutoCompletedRun() =>
        _GameServer.Connect(_AccountInfoService.PlayerId, callback: null, failedCallback: null, autoReconnect: true, joinLobby);
}

/// <summary>Waits until the server has accepted the connection or, if that is asked for, has let it into its lobby.</summary>
public sealed class WaitForGameServerConnection(float seconds, bool inLobby) : TimeoutTask(seconds)
{
    [Dependency] readonly GameContextAnalyticsService _GameContextAnalyticsService = null!;
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    Routine? _Waiting;

    protected override void RunTimeoutTask() =>
        _Waiting = _VantorEventProvider.WaitUntil(() => inLobby ? _GameServer.InLobby : _GameServer.Connected, OnConnected);

    protected override void TaskFailedByTimeout() => _Waiting?.Stop();

    void OnConnected()
    {
        if (_GameContextAnalyticsService.CanSendGameEvent)
            _SignalBus.FireSignal(new MatchGameServerConnectedSignal());
        OnComplete(this);
    }
}

/// <summary>Enters the room of the match: its master creates it, the others join.</summary>
public sealed class CreateOrJoinRoom(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;

    protected override void RunTimeoutTask()
    {
        if (_MatchInfo.LocalPlayerIsRoomCreator)
            _GameServer.CreateRoom(
                _MatchInfo.RoomName, OnEntered, (code, why) => OnFailed(this, new RoomCreationFailedException(code, why)));
        else
            _GameServer.JoinRoom(_MatchInfo.RoomName, OnEntered, (code, why) => OnFailed(this, new RoomJoinFailedException(code, why)));
    }

    void OnEntered() => OnComplete(this);
}

/// <summary>Goes back into the room of a battle that was cut off.</summary>
public sealed class ReJoinRoomTask(float seconds) : TimeoutTask(seconds)
{
    [Dependency] readonly IGameServer _GameServer = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;

    protected override void RunTimeoutTask() => _GameServer.ReJoinRoom(
        _MatchInfo.RoomName, () => OnComplete(this), (code, why) => OnFailed(this, new RoomJoinFailedException(code, why)));
}

/// <summary>The host of rooms has refused.</summary>
public abstract class PhotonRoomException(string? code, string? message)
    : NoBattleException($"CreateOrJoinRoom code: {code} message: {message}", wasRefused: true);

public sealed class RoomCreationFailedException(string? code, string? message) : PhotonRoomException(code, message);

public sealed class RoomJoinFailedException(string? code, string? message) : PhotonRoomException(code, message);

/// <summary>Gives the battle's services the configuration that the room inside the game was made from.</summary>
public sealed class OfflineRegisterGameServerConfig : AutoCompletedTask
{
    [Dependency] readonly ClientConfigsService _ClientConfigsService = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        foreach (object config in _ClientConfigsService.Configs)
            _Container.RegisterInstance(config, config.GetType());
    }
}

/// <summary>Waits for the player's ship, which a room that is out of reach may never send: then the player can give up.</summary>
public sealed class WaitForOwnShipTask : WaitForEntityTask<CameraTargetTag>
{
    [Dependency] readonly ReconnectCallbacksService? _Connection;

    protected override Exception? ReasonToGiveUp =>
        _Connection?.HasGivenUp == true ? new OperationCanceledException("The player has left.") : base.ReasonToGiveUp;
}

/// <summary>Leaves the room and its server.</summary>
public sealed class ServerDisconnectTask : AutoCompletedTask
{
    [Dependency] readonly IGameServer _GameServer = null!;

    protected override void AutoCompletedRun() => _GameServer.Disconnect();
}
