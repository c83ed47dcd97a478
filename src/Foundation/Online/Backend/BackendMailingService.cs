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

    public void Subscribe<TMail>(Action<TMail> callback)
    {
        _MailSubscribers.TryAdd(typeof(TMail).Name, new MailSubscribers<TMail>());
        ((MailSubscribers<TMail>)_MailSubscribers[typeof(TMail).Name]).OnMailReceived += callback;
        SetUpdating(!_ConnectionSettings.UseLocalState);
    }

    public void Unsubscribe<TMail>(Action<TMail> callback)
    {
        if (_MailSubscribers.GetValueOrDefault(typeof(TMail).Name) is not MailSubscribers<TMail> group)
            return;
        group.OnMailReceived -= callback;
        if (group.OnMailReceived is null)
            _MailSubscribers.Remove(typeof(TMail).Name);
        if (_MailSubscribers.Count == 0)
            SetUpdating(false);
    }

    public void CheckMessagesNow()
    {
        if (_CurrentRequest is { Finished: false } || _RequestQueue.CurrentRequestFailureCount > 0)
            return;
        _CurrentRequest = _RequestQueue.SendRequest(
            "GetServerInbox", new Request { GetServerMessagesInbox = new GetServerMessagesInbox() },
            (_, answer) => OnInboxReceived(answer));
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

    void OnInboxReceived(DataCollection answer)
    {
        if (answer.Data is not { Length: > 0 } data)
            return;

        Reading(() =>
        {
            // No letter is delivered twice, so an unreadable one must not stop the others.
            foreach (var letter in Serializer.Deserialize<ServerMessagesInbox?>(data)?.Messages ?? [])
            {
                if (letter is { MessageType: { } type, Data: { } json } && _MailSubscribers.TryGetValue(type, out var group))
                    Reading(() => group.HandleMailReceived(json));
            }
        });
    }

    static void Reading(Action read)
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

    sealed class MailSubscribers<TMail> : IMailSubscribers
    {
        public Action<TMail>? OnMailReceived { get; set; }

        public void HandleMailReceived(byte[] json)
        {
            var mail = JsonSerializer.Deserialize<TMail>(json, _Json) ?? throw new JsonException("The letter is empty.");
            OnMailReceived.RaiseEach(mail);
        }
    }
}
