using System.Collections;
using Quill.Toolbox;

namespace Quill.Online.Backend;

/// <summary>Signs in with an account of the platform. After a refusal it does not try again, even at later starts.</summary>
public abstract class SocialLoginProvider
{
    const string UserCanceledSocialLoginKey = "UserCanceledSocialLogin";

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    bool? _LoginResult;
    bool _PrepareInProgress;

    public event Action<Exception>? LoginException;

    public abstract bool IsAuthenticated { get; }
    public abstract string UserName { get; }
    public abstract string SocialPlatformId { get; }

    public bool SocialLoginAvailable
    {
        get => App.Current.Preferences.GetInt(UserCanceledSocialLoginKey) == 0;
        set => App.Current.Preferences.SetInt(UserCanceledSocialLoginKey, value ? 0 : 1);
    }

    public void Prepare()
    {
        if (_PrepareInProgress || !SocialLoginAvailable)
            return;

        _PrepareInProgress = true;
        try
        {
            PreparePlatform();
            AuthenticatePlatform(OnAuthenticated);
        }
        catch (Exception exception)
        {
            _PrepareInProgress = false;
            Log.Warning($"auth plugin error {exception.Message}");
            LoginException?.Invoke(exception);
        }
    }

    /// <summary>Always calls back, even if the platform has failed, because the start waits for it.</summary>
    public void Login(Action<bool> callback)
    {
        if (!SocialLoginAvailable)
        {
            callback(false);
            return;
        }

        if (_LoginResult is null)
            Prepare();
        _VantorEventProvider.Start(When(() => !_PrepareInProgress && (_LoginResult != true || SocialPlatformId.Length > 0),
            () => callback(_LoginResult == true)));
    }

    [UnusedByGame]
    public void SignOut(Action<bool>? callback = null)
    {
        SignOutPlatform();
        SocialLoginAvailable = false;
        _VantorEventProvider.Start(When(() => !IsAuthenticated, () => callback?.Invoke(true)));
    }

    protected abstract void AuthenticatePlatform(Action<bool> callback);

    protected virtual void PreparePlatform() { }

    protected virtual void SignOutPlatform() { }

    static IEnumerator When(Func<bool> condition, Action then)
    {
        yield return Wait.Until(condition);
        then();
    }

    void OnAuthenticated(bool success)
    {
        _PrepareInProgress = false;
        _LoginResult = success;
        if (!success)
            SocialLoginAvailable = false;
    }
}

/// <summary>For platforms without accounts, such as all desktops.</summary>
public sealed class LoginProviderStub : SocialLoginProvider
{
    public override bool IsAuthenticated => false;
    public override string UserName => "";
    public override string SocialPlatformId => "";

    protected override void AuthenticatePlatform(Action<bool> callback) => callback(false);
}
