namespace TamberLib.Remote.Backend;

/// <summary>One module's serialized state.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class ModuleData
{
    [Key(0)] public string? ModuleName;
    [Key(1)] public byte[]? Data;
}

/// <summary>Signed requests that were recorded for load tests of a backend.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class BenchmarkRequest
{
    [Key(1)] public List<byte[]> SerializedRequest { get; init; } = [];
}

/// <summary>A request as servers pass it on to each other.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class ServerRequest
{
    [Key(1)] public Request? Request;
    [Key(2)] public byte[]? Data;
    [Key(3)] public byte[]? State;
    [Key(4)] public string? HostAddr;
}

/// <summary>A response as servers pass it on to each other.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class ServerResponse
{
    [Key(0)] public ResponseCode ResponseCode;
    [Key(1)] public Guid PlayerId;
    [Key(2)] public byte[]? Data;
    [Key(3)] public byte[]? ActualUserProfile;
    [Key(4)] public string? DebugInfo;
    [Key(5)] public byte[]? Token;
    [Key(6)] public int ShortId;
}
