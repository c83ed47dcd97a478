namespace Quill.Net;

/// <summary>
/// The address of a set of servers. One port is enough: the other servers' ports have fixed distances from the web server's.
/// </summary>
public sealed record ServerAddress(string Host, int WebPort = ServerAddress.UsualWebPort)
{
    public const int UsualWebPort = 8000;

    const int ChatOffset = 1, RoomsOffset = 2, MatchmakerOffset = 500;

    public int ChatPort => WebPort + ChatOffset;
    public int RoomsPort => WebPort + RoomsOffset;
    public int MatchmakerPort => WebPort + MatchmakerOffset;

    /// <summary>Ends with a slash.</summary>
    public Uri Web => new UriBuilder(Uri.UriSchemeHttp, Host, WebPort).Uri;

    /// <summary>Reads "HOST" or "HOST:PORT"; an IPv6 address must be in brackets.</summary>
    public static ServerAddress Parse(string? text)
    {
        // With a scheme that has no default port, a missing port can be told from port 80.
        bool isPlain = Uri.TryCreate($"zeph://{text}", UriKind.Absolute, out var uri)
            && uri is { Host.Length: > 0, UserInfo: "", PathAndQuery: "/", Fragment: "" }
            && uri.Port is not 0 and <= ushort.MaxValue - MatchmakerOffset;
        return isPlain
            ? new ServerAddress(uri!.IdnHost, uri.Port < 0 ? UsualWebPort : uri.Port)
            : throw new PlainException($"'{text}' is not a server address. Write it like harbour.example or 192.168.1.20:{UsualWebPort}.");
    }

    public override string ToString() => WebPort == UsualWebPort ? Web.Host : $"{Web.Host}:{WebPort}";
}
