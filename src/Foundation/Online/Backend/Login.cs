/*
 * Runs the login and then the social login through nested callbacks, firing the connected signal
 * between them, before any profile is registered.
 */
using Quill.Online.Backend;
using Quill.Signals;
using Quill.Tasks;
using Zeph.Signals;

namespace Zeph.Online.Backend;

/// <summary>Logs in and registers the player's profile.</summary>
public sealed class Login : Task
{
    [Dependency] readonly ILoginService _LoginService = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override void Run() => _LoginService.Login(own =>
    {
        _SignalBus.FireSignal(new BackendConnectedSignal());
        _LoginService.SocialLogin(bound =>
        {
            _Container.RegisterInstance(bound ?? own);
            // Completing comes last, so the profile is in the container when the task ends.
            OnComplete(this);
        });
    });
}
