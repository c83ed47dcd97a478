namespace TamberLib.Online.Backend;

/// <summary>The player's ids at the backend.</summary>
public interface IPlayerIdProvider
{
    /// <summary>Empty before the first login.</summary>
    Guid PlayerId { get; set; }

    /// <summary>0 until the backend has assigned one.</summary>
    int ShortId { get; }
}
