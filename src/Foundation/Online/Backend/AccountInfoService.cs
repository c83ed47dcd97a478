namespace Zeph.Online.Backend;

/// <summary>The player's id, nickname and level.</summary>
[NotBuilt]
public sealed class AccountInfoService
{
    public Guid PlayerId { get; set; }
}
