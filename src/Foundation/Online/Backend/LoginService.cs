using System.Text;
using Quill.Online.Backend;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.SaveSystem;

namespace Zeph.Online.Backend;

/// <summary>Loads the profile from this device, or requests it from the backend.</summary>
public sealed partial class LoginService : ILoginService, IDependent
{
    /// <summary>The profile's random numbers are seeded from the id, so repeatable runs always have the same new player.</summary>
    static readonly Guid _SteadyPlayerId = new("5a170e2e-7b3c-4d19-8e64-2f0c9a51d7b8");

    [Dependency] readonly RequestQueue _RequestQueue = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly IStorage _Storage = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    UserProfile? _UserProfile;

    public void OnInjected() => _RequestQueue.OnComplete += (response, _) => KeepTicket(response);

    public void Login(Action<UserProfile> onComplete)
    {
        if (!_ConnectionSettings.UseLocalState)
        {
            SendInitRequest(onComplete);
            return;
        }

        var profile = LocalProfile.LoadOrCreate(_Storage, App.Current.IsSteady ? _SteadyPlayerId : Guid.NewGuid());
        _RequestQueue.PlayerId = new Guid(profile.UserId!);
        onComplete(profile);
    }

    void SendInitRequest(Action<UserProfile> onComplete) =>
        _RequestQueue.SendRequest(nameof(InitRequest), new Request { InitRequest = new InitRequest() }, (_, answer) =>
        {
            _UserProfile = Serializer.Deserialize<UserProfile>(answer.Data!);
            onComplete(_UserProfile);
        });

    /// <summary>
    /// The login brings a ticket. It would expire in a game that is never closed, so once a day a response brings a new one.
    /// </summary>
    void KeepTicket(Response response)
    {
        if (response.Token is { Length: > 0 } ticket)
            _Session.Ticket = Encoding.UTF8.GetString(ticket);
    }
}
