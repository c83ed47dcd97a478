namespace TamberLib.Remote.Backend;

/// <summary>Opens a session; the response holds the profile.</summary>
[MessagePackObject]
public sealed class InitRequest
{
    /// <summary>No longer read.</summary>
    [Key(1)] public byte[]? State;
}

/// <summary>Accompanies a batch of commands, which is the request's data.</summary>
[MessagePackObject]
public sealed class ProcessCommandsBatchRequest
{
    /// <summary>The control hash of the state after the batch.</summary>
    [Key(2)] public int hashCode;

    [Key(3)] public int CommandCount;

    /// <summary>The caller is a development build.</summary>
    [Key(4)] public bool IsEditor;

    [Key(5)] public bool Reserved;
}

/// <summary>Asks only for the time, which every response contains.</summary>
[MessagePackObject]
public sealed class SyncTime;

/// <summary>The response holds a <see cref="DefsData"/>.</summary>
[MessagePackObject]
public sealed class DefsRequest;

[MessagePackObject]
public sealed class ValidateSessionRequest;

[MessagePackObject]
public sealed class ResetRequest;

[MessagePackObject]
public sealed class DeleteUserRequest;

[MessagePackObject]
public sealed class ReplaceStateRequest
{
    [Key(1)] public byte[]? State;
}

[MessagePackObject]
public sealed class RegisterPayment
{
    [Key(2)] public string? userName;
    [Key(3)] public float paymentAmountOut;
    [Key(4)] public float paymentAmountLocal;
    [Key(5)] public string? paymentCurrency;
}

[MessagePackObject]
public sealed class SendFeedback
{
    [Key(1)] public string? email;
    [Key(2)] public string? caption;
    [Key(3)] public string? description;
}
