using MessagePack;

namespace TamberLib.Backend;

/// <summary>The header of a call to the backend, with a slot for each kind of request. Only that of promo codes exists so far.</summary>
[MessagePackObject]
public sealed class Request
{
    [Key(29)] public UsePromo? UsePromo;
}

/// <summary>The header of the backend's answer.</summary>
[NotBuilt]
public sealed class Response;

/// <summary>What travels to the backend and back: each part is MessagePack of its own.</summary>
[MessagePackObject]
public sealed class DataCollection
{
    [Key(1)] public byte[]? Request;
    [Key(2)] public byte[]? Response;
    [Key(3)] public byte[]? Data;
    [Key(4)] public byte[]? State;
}
