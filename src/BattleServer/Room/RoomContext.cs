using Quill.Room.Configuration;

namespace Quill.Room;

/// <summary>
/// One battle room. Its host calls <see cref="Setup"/>, then <see cref="OnCreateGame"/>, then passes on joins, leaves and events, and
/// finally disposes it. All of this happens on one thread, which has a current <see cref="Clock"/> and also runs the room's timers.
/// </summary>
public sealed class RoomContext : IMessageBroadcaster, INetworkMessageSender<ServerMessageParameters>, IDisposable
{
    static readonly MessageHandlerTable _Handlers = new(typeof(RoomContext).Assembly.GetTypes());

    IGlobalContext _GlobalContext = null!;
    IServicesProvider _ServicesProvider = null!;
    IServerConfigurationService _ServerConfigurationService = null!;
    IMessageDataSerializer _MessageDataSerializer = null!;
    MessagePreprocessor<ServerMessageParameters> _MessagePreprocessor = null!;
    RoomLogger _Logger = null!;
    SignalBus _SignalBus = null!;
    TimerScope? _Timers;
    IRoomAdmission? _Admission;
    bool _Open;

    /// <summary>Gives the host access to the room's bus and services. It has no parent.</summary>
    public Container Container { get; } = new() { IgnoreResolveErrors = true };

    public void Setup(
        IGlobalContext globalContext,
        IServicesProvider servicesProvider,
        ILogger logger,
        ITimerProvider timerProvider,
        IServerConfigurationService serverConfigurationService,
        IMessageDataSerializer messageDataSerializer)
    {
        _GlobalContext = globalContext;
        _ServicesProvider = servicesProvider;
        _ServerConfigurationService = serverConfigurationService;
        _MessageDataSerializer = messageDataSerializer;
        _Logger = new RoomLogger(logger);
        _Timers = new TimerScope(timerProvider);

        // Missing services are not logged; this only reports a singleton that fails while it is created.
        Container.OnErrorLog += _Logger.LogError;
        Container
            .RegisterInstance(Container)
            .RegisterInstance(globalContext)
            .RegisterSingleton<SignalBus>()
            .RegisterInstance(_Logger)
            .RegisterInstance<ILogger>(_Logger)
            .RegisterInstance<ITimerProvider>(_Timers)
            .RegisterSingleton<IScheduledActionsProvider, FastScheduledActionsProvider>()
            .RegisterSingleton<IRandomProvider, RandomProvider>()
            .RegisterInstance<IMessageBroadcaster>(this)
            .RegisterInstance<INetworkMessageSender<ServerMessageParameters>>(this)
            .RegisterInstance(_Handlers)
            .RegisterSingleton<IMessageProcessor, MessageHandlerProcessor>()
            .RegisterSingleton<MessagePreprocessor<ServerMessageParameters>, ServerMessagePreprocessor>();
        _MessagePreprocessor = Container.Require<MessagePreprocessor<ServerMessageParameters>>();
        _SignalBus = Container.Require<SignalBus>();
    }

    /// <summary>Builds the battle that the properties describe and lets its creator join. If that throws, the room is closed.</summary>
    public void OnCreateGame(string userId, int actorNr, IReadOnlyDictionary<string, object?> roomProperties)
    {
        try
        {
            Container.Inject(_ServerConfigurationService);
            _ServerConfigurationService.LoadAndRegisterConfigs(Container);
            new ClientConfigurationService().LoadAndRegisterConfigs(Container, roomProperties);
            CreateServices();
        }
        catch
        {
            Dispose();
            throw;
        }

        _Open = true;
        OnJoin(userId, actorNr);
    }

    /// <summary>The host gives a user the same actor number for the room's whole life. False for a user who is not in the match.</summary>
    public bool OnJoin(string userId, int actorNr)
    {
        using var charge = _Logger.ChargeTo(userId);
        if (!Accepts(userId, actorNr))
            return false;

        var numbering = new UpdateClientCommandId { LastCommandId = _MessagePreprocessor.GetLastReceivedMessageId(actorNr) };
        BroadcastMessage(numbering, [actorNr], reliable: true, channelId: 0);
        _SignalBus.FireSignal(new PlayerJoinedSignal(userId, actorNr));
        return true;
    }

    public void OnLeave(string userId, int actorNr)
    {
        using var charge = _Logger.ChargeTo(userId);
        if (!Accepts(userId, actorNr))
            return;

        _MessagePreprocessor.StopResendingTo(actorNr);
        _SignalBus.FireSignal(new PlayerLeftSignal(userId, actorNr));
    }

    public void OnMasterChange(int oldId, int newId) => _SignalBus.FireSignal(new MasterClientChangedSignal(oldId, newId));

    /// <summary>
    /// Handles one game message, whatever its event code. False if it comes from a stranger or cannot be read; the room stays open.
    /// </summary>
    public bool OnRaiseEvent(byte eventCode, object? payload, string userId, int actorNr)
    {
        using var charge = _Logger.ChargeTo(userId);
        if (!Accepts(userId, actorNr))
            return false;

        if (payload is not byte[] bytes
            || !_MessageDataSerializer.TryUnpack(bytes, GameMessageEnvelope.MaxClientMessageBytes, out object? message))
        {
            _Logger.LogIgnored(new MessageHeader(actorNr, userId), "a message", "it is malformed");
            return false;
        }

        _MessagePreprocessor.ProcessMessage(message, userId, actorNr);
        return true;
    }

    public void BroadcastMessage(object messageData, IReadOnlyList<int>? receivers, bool reliable, byte channelId)
    {
        if (receivers is { Count: > 0 })
            _MessagePreprocessor.SendMessage(messageData, new ServerMessageParameters(receivers, reliable, channelId), receivers);
    }

    public void Send(object message, ServerMessageParameters parameters, bool forceDisableReliable) => _GlobalContext.BroadcastMessage(
        _MessageDataSerializer.Pack(message), parameters.Receivers, parameters.Reliable && !forceDisableReliable, parameters.ChannelId);

    /// <summary>Closes the room: stops every timer that was started in it, and ignores later events.</summary>
    public void Dispose()
    {
        using var timers = _Timers;
        if (timers is null)
            return;

        _Timers = null;
        _Open = false;
        _SignalBus.FireSignal(new ForceRoomCloseSignal());
    }

    static IEnumerable<Type> GetBaseTypes(Type type)
    {
        for (var level = type.BaseType; level is not null && level != typeof(object); level = level.BaseType)
            yield return level;
    }

    void CreateServices()
    {
        if (Container.Resolve<GameModeConfig>() is not { } mode)
        {
            const string missing = "missing game mode config!";
            _Logger.LogError(missing);
            throw new InvalidOperationException(missing);
        }

        var ofMode = _ServicesProvider.GameplayServicesMap.GetValueOrDefault(mode.GameModeIndex, []);
        IService[] services = [.. _ServicesProvider.Services, .. ofMode];
        foreach (var service in services)
        {
            Container.Inject(service);
            var type = service.GetType();
            foreach (var key in (Type[])[type, .. type.GetInterfaces().Except([typeof(IService)]), .. GetBaseTypes(type)])
                Container.RegisterInstance(service, key);
        }

        foreach (var service in services)
            service.Initialize();

        _Admission = Container.Resolve<IRoomAdmission>();
        _SignalBus.FireSignal(new ServicesLoadedSignal());
    }

    bool Accepts(string userId, int actorNr)
    {
        if (_Open && _Admission?.Admits(userId) == false)
        {
            _Logger.LogIgnored(new MessageHeader(actorNr, userId), "everything", "the user is not a player of this match");
            return false;
        }

        return _Open;
    }
}
