using System.Text.Json;
using MessagePack;
using Quill.Toolbox;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;

namespace Quill.Online.Backend;

/// <summary>Polls the player's inbox while there are listeners, and passes each letter to those for its class.</summary>
public sealed class BackendMailingService
{
    const float CheckRate = 1;

    static readonly JsonSerializerOptions _Json = new(JsonSerializerOptions.Web) { IncludeFields = true };

    [Dependency] readonly RequestQueue _RequestQueue = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly Dictionary<string, IMailSubscribers> _MailSubscribers = [];
    RequestQueueItem? _CurrentRequest;
    float _TimerProgress;
    bool _Updating;

    interface IMailSubscribers
    {
        void HandleMailReceived(byte[] json);
    }

    public void Subscribe<TMail>(Action<TMail> callback) => SetCallbacks(CallbacksFor<TMail>() + callback);

    public void Unsubscribe<TMail>(Action<TMail> callback) => SetCallbacks(CallbacksFor<TMail>() - callback);

    public void CheckMessagesNow()
    {
        if (_CurrentRequest is { Finished: false } || _RequestQueue.CurrentRequestFailureCount > 0)
            return;

        // No letter is delivered twice. If nobody listens any more when one comes, it goes to those who did when it was asked for.
        var askers = _MailSubscribers.ToDictionary();
        _CurrentRequest = _RequestQueue.SendRequest(
            "GetServerInbox", new Request { GetServerMessagesInbox = new GetServerMessagesInbox() },
            (_, answer) => OnInboxReceived(answer, askers));
    }

    Action<TMail>? CallbacksFor<TMail>() =>
        (_MailSubscribers.GetValueOrDefault(typeof(TMail).Name) as MailSubscribers<TMail>)?.OnMailReceived;

    void SetCallbacks<TMail>(Action<TMail>? callbacks)
    {
        if (callbacks is null)
            _MailSubscribers.Remove(typeof(TMail).Name);
        else
            _MailSubscribers[typeof(TMail).Name] = new MailSubscribers<TMail>(callbacks);
        SetUpdating(_MailSubscribers.Count > 0 && !_ConnectionSettings.UseLocalState);
    }

    void SetUpdating(bool updating)
    {
        if (_Updating == updating)
            return;
        _Updating = updating;
        _TimerProgress = CheckRate;
        if (updating)
            _VantorEventProvider.OnUpdate += Update;
        else
            _VantorEventProvider.OnUpdate -= Update;
    }

    void Update()
    {
        _TimerProgress += Clock.Current.DeltaTime;
        if (_TimerProgress < CheckRate)
            return;
        _TimerProgress = 0;
        CheckMessagesNow();
    }

    void OnInboxReceived(DataCollection answer, Dictionary<string, IMailSubscribers> askers)
    {
        if (answer.Data is not { Length: > 0 } data)
            return;

        ReadSafely(() =>
        {
            // An unreadable one must not stop the others.
            foreach (var letter in Serializer.Deserialize<ServerMessagesInbox?>(data)?.Messages ?? [])
            {
                if (letter is { MessageType: { } type, Data: { } json }
                    && (_MailSubscribers.GetValueOrDefault(type) ?? askers.GetValueOrDefault(type)) is { } group)
                    ReadSafely(() => group.HandleMailReceived(json));
            }
        });
    }

    static void ReadSafely(Action read)
    {
        try
        {
            read();
        }
        catch (Exception exception) when (exception is JsonException or MessagePackSerializationException)
        {
            Log.Error("Error with server inbox messages: " + exception.Message);
        }
    }

    sealed class MailSubscribers<TMail>(Action<TMail> callbacks) : IMailSubscribers
    {
        public Action<TMail> OnMailReceived => callbacks;

        public void HandleMailReceived(byte[] json)
        {
            var mail = JsonSerializer.Deserialize<TMail>(json, _Json) ?? throw new JsonException("The letter is empty.");
            OnMailReceived.RaiseEach(mail);
        }
    }
}
