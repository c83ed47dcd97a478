namespace TamberLib.Online.Backend;

/// <summary>Who the player is to the backend.</summary>
public interface IPlayerIdProvider
{
    /// <summary>Empty before the first login.</summary>
    Guid PlayerId { get; set; }

    /// <summary>0 while the backend has given none.</summary>
    int ShortId { get; }
}
