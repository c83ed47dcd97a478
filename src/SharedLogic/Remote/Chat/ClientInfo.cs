namespace TamberLib.Remote.Chat;

/// <summary>A participant of the chat; two are the same when their tokens are.</summary>
public sealed class ClientInfo
{
    /// <summary>Replaces the token with servers that issue none.</summary>
    public byte[]? Id;

    public string Name = "";

    /// <summary>The identity that the server has issued at login.</summary>
    public string? Token;

    /// <summary>What the game publishes about the player.</summary>
    public byte[]? ClientMeta;

    /// <summary>Only the login request carries it.</summary>
    public byte[]? AuthData;

    public static ClientInfo Create(string? token, string name, byte[]? meta) => new() { Token = token, Name = name, ClientMeta = meta };

    /// <summary>Omits the secret of the login.</summary>
    public ClientInfo Copy() => new() { Id = Id?.ToArray(), Name = Name, Token = Token, ClientMeta = ClientMeta?.ToArray() };

    public override bool Equals(object? obj) => obj is ClientInfo other && Token == other.Token;

    public override int GetHashCode() => Token?.GetHashCode() ?? 0;
}
