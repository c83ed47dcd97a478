using System.Diagnostics;
using System.Net.Http;
using System.Threading.Tasks;
using Quill.Net;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.Tables.Defs;

namespace Quill.Tests;

/// <summary>A device that calls the backend over HTTP and waits for each answer, even through restarts of the server.</summary>
public sealed class BackendCaller(ServerAddress server) : IRequestQueue
{
    static readonly TimeSpan _Patience = TimeSpan.FromMinutes(10), _BetweenAttempts = TimeSpan.FromMilliseconds(20);

    int _Requests;

    public event Action<Response, DataCollection>? OnComplete;

    public event Action<Response, Exception>? OnFailed { add { } remove { } }

    public static SharedConfig Versions { get; } =
        new() { DefinitionsVersion = (uint)Definitions.Load(ContentFiles.Shipped).ToPackage().Version };
    public static HttpClient Http { get; } = new(new SocketsHttpHandler { UseProxy = false });
    public static MessageCoder Coder { get; } = new(new BackendConnectionSettings().AuthKey);

    public string DeviceId { get; init; } = Guid.NewGuid().ToString("N");
    public Guid PlayerId { get; set; }
    public int ShortId { get; private set; }
    public long SessionId { get; set; }
    public int RepeatedRequests { get; private set; }
    public ServerAddress Server => server;
    public bool IsFrozen => false;
    public Uri Address => new(server.Web, "api/Any");

    public static (Response Header, byte[]? Data) Open(byte[] answer)
    {
        var envelope = Serializer.Deserialize<DataCollection>(answer);
        return (Serializer.Deserialize<Response>(envelope.Response!), envelope.Data);
    }

    public UserProfile LogIn()
    {
        var (response, data) = Call(new Request { InitRequest = new InitRequest() });
        PlayerId = new Guid(response.PlayerId!);
        ShortId = response.ShortId;
        SessionId = response.SessionId;
        return Serializer.Deserialize<UserProfile>(data!);
    }

    public Request Stamped(Request header)
    {
        header.UserId = PlayerId.ToByteArray();
        header.SessionId = SessionId;
        header.DeviceUniqueId = DeviceId;
        header.SerialNumber = ++_Requests;
        header.SharedLogicVersion = (int)Versions.SharedLogicCrc;
        header.DefsVersion = (int)Versions.DefinitionsVersion;
        return header;
    }

    public (Response Header, byte[]? Data) Call(Request header, byte[]? data = null) => Repeat(Stamped(header), data);

    /// <summary>Sends a header unchanged, once.</summary>
    public Task<HttpResponseMessage> Post(Request header, byte[]? data = null)
    {
        var envelope = new DataCollection { Request = Serializer.Serialize(header), Data = data };
        return Http.PostAsync(Address, new ByteArrayContent(Coder.AddSignature(Serializer.Serialize(envelope))));
    }

    /// <summary>Sends a header unchanged until it is answered.</summary>
    public (Response Header, byte[]? Data) Repeat(Request header, byte[]? data = null)
    {
        var waited = Stopwatch.StartNew();
        while (true)
        {
            try
            {
                using var answer = Post(header, data).Result.EnsureSuccessStatusCode();
                return Open(answer.Content.ReadAsByteArrayAsync().Result);
            }
            catch (Exception exception) when (exception is AggregateException or HttpRequestException && waited.Elapsed < _Patience)
            {
                RepeatedRequests++;
                Thread.Sleep(_BetweenAttempts);
            }
        }
    }

    /// <summary>Throws where the game would show a window.</summary>
    public RequestQueueItem SendRequest(
        string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data, byte[]? state, bool async)
    {
        var (response, answer) = Call(header, data);
        if (response.ResponseCode != ResponseCode.OK)
            throw new ResponseException(response.ResponseCode, $"{response.ResponseCode} {response.DebugInfo}");
        OnComplete?.Invoke(response, new DataCollection { Data = answer });
        onComplete(response, new DataCollection { Data = answer });
        return new RequestQueueItem { Method = method, Header = header, OnComplete = onComplete, Finished = true };
    }

    public void CancelRequest(RequestQueueItem item) { }
}
