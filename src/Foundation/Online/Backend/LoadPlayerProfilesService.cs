namespace Zeph.Online.Backend;

/// <summary>Fetches the profiles of other players.</summary>
[NotBuilt]
public sealed class LoadPlayerProfilesService
{
    public void EnableUpdatePlayerProfiles() { }

    public void DisableUpdatePlayerProfiles() { }
}
