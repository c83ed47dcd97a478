namespace Quill.Net;

/// <summary>Where a set of servers is found. One port names them all: the others keep their distance from the web server's.</summary>
public sealed record ServerAddress(string Host, int WebPort = ServerAddress.UsualWebPort)
{
    public const int UsualWebPort = 8000;

    const int ChatOffset = 1, RoomsOffset = 2, MatchmakerOffset = 500;

    public int ChatPort => WebPort + ChatOffset;
    public int RoomsPort => WebPort + RoomsOffset;
    public int MatchmakerPort => WebPort + MatchmakerOffset;

    /// <summary>Ends in a slash.</summary>
    public Uri Web => new UriBuilder(Uri.UriSchemeHttp, Host, WebPort).Uri;

    /// <summary>Reads "HOST" or "HOST:PORT"; an IPv6 address stands in brackets.</summary>
    public static ServerAddress Parse(string? text)
    {
        // A scheme that knows no port of its own tells a missing port from port 80.
        bool isPlain = Uri.TryCreate($"zeph://{text}", UriKind.Absolute, out var uri)
            && uri is { Host.Length: > 0, UserInfo: "", PathAndQuery: "/", Fragment: "" }
            && uri.Port is not 0 and <= ushort.MaxValue - MatchmakerOffset;
        return isPlain
            ? new ServerAddress(uri!.IdnHost, uri.Port < 0 ? UsualWebPort : uri.Port)
            : throw new PlainException($"'{text}' is not a server address. Write it like harbour.example or 192.168.1.20:{UsualWebPort}.");
    }

    public override string ToString() => WebPort == UsualWebPort ? Web.Host : $"{Web.Host}:{WebPort}";
}
