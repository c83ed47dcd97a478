using System.Globalization;
using System.Text.Json;
using MessagePack;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.SaveSystem;
using TamberLib.Toolbox.Components;
using Vantor.Web;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace TamberLib.Online.Backend;

/// <summary>
/// All requests to the backend go through this queue. A request is repeated every second until there is a readable response, so the backend
/// may receive it twice. Serial requests are sent one at a time and in order, the others in parallel.
/// </summary>
public class RequestQueue : IRequestQueue, IPlayerIdProvider, IDependent, IDisposable
{
    const int MaxAttempsToWarning = 3;
    const double RetrySeconds = 1;
    const string CannotProcess = "Can't process request";

    static readonly TimeSpan _ConnectionTimeout = TimeSpan.FromSeconds(15);

    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly DefinitionsUpdater _DefinitionsUpdater = null!;
    [Dependency] readonly UpdateProvider _UpdateProvider = null!;
    [Dependency] readonly MessageCoder _Coder = null!;
    [Dependency] readonly IStorage _Storage = null!;

    readonly List<Call> _Requests = [], _AsyncRequests = [];
    bool _IsFirstRequest = true;
    int _RequestCount;

    /// <summary>The version of the last definitions that came too late. Every response contains them again.</summary>
    int? _NextDefinitions;

    public event Action<Response, DataCollection>? OnComplete;

    public event Action<Response, Exception>? OnFailed;

    /// <summary>Other definitions have come too late for this run.</summary>
    public event Action<DefsData>? OnDefUpdate;

    /// <summary>
    /// Raised from the third failed attempt of a request on. It is only a warning while the game can continue without the backend.
    /// </summary>
    public event Action<Exception>? OnConnectionProblem, OnConnectionWarning;

    public bool IsFrozen { get; set; }

    /// <summary>0 before the login.</summary>
    public long SessionId { get; private set; }

    public int CurrentRequestFailureCount => _Requests is [var head, ..] ? head.FailureCount : 0;

    public Guid PlayerId
    {
        get => Guid.TryParse(_Storage.GetString(StorageExtensions.PlayerIdKey, ""), out var id) ? id : Guid.Empty;
        set => _Storage.SetString(StorageExtensions.PlayerIdKey, value.ToString());
    }

    public int ShortId
    {
        get => int.TryParse(_Storage.GetString(StorageExtensions.ShortIdKey, ""), CultureInfo.InvariantCulture, out int id) ? id : 0;
        set => _Storage.SetString(StorageExtensions.ShortIdKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public void OnInjected() => _UpdateProvider.OnUpdate += Step;

    public void Dispose() => _UpdateProvider.OnUpdate -= Step;

    public virtual RequestQueueItem? SendRequest(
        string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data = null, byte[]? state = null,
        bool async = false)
    {
        if (_ConnectionSettings.UseLocalState)
        {
            Log.Warning("Send request is not allowed in offline mode");
            return null;
        }

        // The number lets the backend tell a repeated request from a new one.
        header.SerialNumber = ++_RequestCount;
        var item = new RequestQueueItem { Method = method, Header = header, OnComplete = onComplete, Data = data, State = state };
        (async ? _AsyncRequests : _Requests).Add(new Call(item));
        return item;
    }

    public void CancelRequest(RequestQueueItem item)
    {
        _Requests.Find(call => call.Item == item)?.Loader?.Abort();
        _Requests.RemoveAll(call => call.Item == item);
    }

    /// <summary>Stops sending requests for the rest of this run.</summary>
    public void Freeze() => IsFrozen = true;

    void Step()
    {
        for (int i = 0; i < _AsyncRequests.Count; i++)
            Process(_AsyncRequests[i]);
        _AsyncRequests.RemoveAll(static call => call.Item.Finished);

        if (_Requests is [var head, ..])
            Process(head);
        _Requests.RemoveAll(static call => call.Item.Finished);
    }

    void Process(Call call)
    {
        if (IsFrozen || Clock.Current.RealTime < call.NextAttemptTime)
            return;

        call.Loader ??= Post(call.Item);
        if (!call.Loader.IsDone)
            return;

        var response = call.Loader.Result;
        if (response.Outcome != WebOutcome.Responded)
        {
            string problem = response.Outcome == WebOutcome.TimedOut ? "Connection timeout." : response.Problem!;
            ProcessRequestFail(call, $"{CannotProcess}: {problem} Attemp: {call.FailureCount}", isCritical: false);
        }
        else if (response.Status != (int)HttpStatusCode.OK)
        {
            // A backend that asks the game to wait is not broken.
            ProcessRequestFail(call, $"Server return wrong response code: {response.Status} with message: {response.Problem}",
                isCritical: response.Status != (int)HttpStatusCode.TooManyRequests);
        }
        else
        {
            Read(call, response.Body);
        }
    }

    WebRequest Post(RequestQueueItem item)
    {
        var header = item.Header;
        header.UserId = PlayerId.ToByteArray();
        header.SessionId = SessionId;
        header.NetworkId = NetworkType.UNDEFINED_NETWORK;
        header.DeviceUniqueId = App.Current.Device.Id;
        header.SharedLogicVersion = (int)_ConnectionSettings.SharedConfig.SharedLogicCrc;
        header.DefsVersion = _DefinitionsUpdater.DefinitionsVersion;

        var envelope = new DataCollection { Request = Serializer.Serialize(header), Data = item.Data, State = item.State };
        byte[] body = _Coder.AddSignature(Serializer.Serialize(envelope));
        return WebRequest.Post($"{_ConnectionSettings.DynamicURL}/{item.Method}", body, "application/octet-stream", _ConnectionTimeout);
    }

    void Read(Call call, byte[] body)
    {
        DataCollection envelope;
        Response response;
        try
        {
            envelope = Serializer.Deserialize<DataCollection?>(body) ?? new DataCollection();
            response = Serializer.Deserialize<Response?>(envelope.Response ?? [])
                ?? throw new MessagePackSerializationException("The answer has no header.");
        }
        catch (MessagePackSerializationException exception)
        {
            ProcessRequestFail(call, $"{CannotProcess} - broken data: {exception.Message} Attemp: {call.FailureCount}", isCritical: true);
            return;
        }

        if (response.ResponseCode == ResponseCode.BAD_SIGNATURE)
        {
            ProcessRequestFail(call, $"{CannotProcess} - bad signature. Attemp: {call.FailureCount}", isCritical: true);
            return;
        }

        call.Item.Finished = true;
        TakeDefinitions(response);
        _IsFirstRequest = false;
        if (response.ResponseCode == ResponseCode.OK)
            Complete(call.Item, response, envelope);
        else
            OnRefused(response);
    }

    void TakeDefinitions(Response response)
    {
        if (response.DefsData is not { } package || package.Version == _DefinitionsUpdater.DefinitionsVersion
            || package.Version == _NextDefinitions)
        {
            return;
        }

        _DefinitionsUpdater.SaveDefinitions(package);
        if (_IsFirstRequest && _DefinitionsUpdater.TryApply(package))
            return;
        _NextDefinitions = package.Version;
        OnDefUpdate.RaiseEach(package);
    }

    void Complete(RequestQueueItem item, Response response, DataCollection envelope)
    {
        SessionId = response.SessionId;
        Guard(item, () => KeepIds(response));
        foreach (var listener in Delegate.EnumerateInvocationList(OnComplete))
            Guard(item, () => listener(response, envelope));
        Guard(item, () => item.OnComplete(response, envelope));
    }

    void KeepIds(Response response)
    {
        if (response.PlayerId is { Length: 16 } id && new Guid(id) != Guid.Empty)
            PlayerId = new Guid(id);
        if (response.ShortId <= 0)
            return;
        ShortId = response.ShortId;
        Log.Info("SHORT ID: " + response.ShortId);
    }

    static void Guard(RequestQueueItem item, Action react)
    {
        try
        {
            react();
        }
        catch (Exception exception)
        {
            Log.Error($"Error in processing request '{item.Method}' - exception in OnComplete(...) event, check subscribers code",
                exception);
        }
    }

    void OnRefused(Response response)
    {
        string text = response.ResponseCode == ResponseCode.WRONG_REQUEST_SERIAL_NUMBER
            ? $"{CannotProcess}: wrong request serial number"
            : $"{CannotProcess} - bad server response code: {response.ResponseCode} {response.ServerStackTrace}";
        Log.Error(text + DetailsOf(response));
        OnFailed?.Invoke(response, new PlainException(text));
    }

    static string? DetailsOf(Response response)
    {
        if (response is not { ResponseCode: ResponseCode.HASH_CHECK_FAILED, DebugInfo: { } json })
            return response.DebugInfo;
        try
        {
            var mismatch = JsonSerializer.Deserialize<HashMismatchInfo>(json);
            return $"\nCommands: {mismatch?.Commands}\nServer state: {mismatch?.Server}\nClient state: {mismatch?.Client}";
        }
        catch (JsonException)
        {
            return json;
        }
    }

    void ProcessRequestFail(Call call, string text, bool isCritical)
    {
        Log.Write(new LogEntry(isCritical ? LogLevel.Error : LogLevel.Info, text));
        call.Loader = null;
        call.NextAttemptTime = Clock.Current.RealTime + RetrySeconds;
        if (++call.FailureCount < MaxAttempsToWarning)
            return;

        // Before the login there is no profile to continue with.
        bool canPlayOn = _ConnectionSettings.EnableOfflineSharedLogic && !isCritical && SessionId != 0;
        (canPlayOn ? OnConnectionWarning : OnConnectionProblem).RaiseEach(new PlainException(text));
    }

    /// <summary>A request with its attempts.</summary>
    sealed class Call(RequestQueueItem item)
    {
        public RequestQueueItem Item => item;
        public WebRequest? Loader { get; set; }
        public double NextAttemptTime { get; set; }
        public int FailureCount { get; set; }
    }
}
