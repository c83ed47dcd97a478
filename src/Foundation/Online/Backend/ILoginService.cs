using TamberLib.State.Formats;

namespace Quill.Online.Backend;

/// <summary>Finds out who is playing. Each operation calls back once.</summary>
public interface ILoginService
{
    /// <summary>Delivers the player's own profile.</summary>
    void Login(Action<UserProfile> onComplete);

    /// <summary>Passes the profile that belongs to the platform's account, or null to keep the player's own.</summary>
    void SocialLogin(Action<UserProfile?> onComplete);
}
