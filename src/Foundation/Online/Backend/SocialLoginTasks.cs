using Quill.Online.Backend;
using Quill.Tasks;

namespace Zeph.Online.Backend;

/// <summary>Starts the login with the platform's account, so that it can run in parallel with the one at the backend.</summary>
public sealed class PrepareSocialLogin : AutoCompletedTask
{
    [Dependency] readonly SocialLoginProvider _SocialLoginProvider = null!;

    protected override void AutoCompletedRun() => _SocialLoginProvider.Prepare();
}

/// <summary>Takes the nickname from the platform's account.</summary>
public sealed class UpdateSocialUserName : AutoCompletedTask
{
    [Dependency] readonly LoginService _LoginService = null!;

    protected override void AutoCompletedRun() => _LoginService.UpdateSocialUserName();
}
