/*
 * Signs in at the platform and asks the backend to bind that account to the current player. If the
 * refusal names another player, that player's profile is fetched and compared with the own one.
 * Taking the other profile switches the player id and logs in again; keeping the own one repeats
 * the binding with force. Login must have delivered its profile before, because the comparison
 * uses the _UserProfile that it stores.
 */
using Quill.Formatting;
using Quill.Online.Backend;
using Quill.UI.Windows;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.Tables.Defs;
using Zeph.UI.Windows;
using Choice = Zeph.Online.Backend.StateConflictWindow;

namespace Zeph.Online.Backend;

// Links the platform's account to the player. If it already belongs to another player, one of the two profiles is chosen.
public sealed partial class LoginService
{
    [Dependency] readonly SocialLoginProvider _SocialLoginProvider = null!;
    [Dependency] readonly IWindowsService _WindowsService = null!;
    [Dependency] readonly Definitions _Definitions = null!;

    /// <summary>
    /// Kept from the sign-in until UpdateSocialUserName passes it to the nickname module. While it
    /// is empty, that method does nothing.
    /// </summary>
    string _SocialUserName = "";

    public void SocialLogin(Action<UserProfile?> onComplete) => _SocialLoginProvider.Login(signedIn =>
    {
        if (signedIn)
            _SocialUserName = _SocialLoginProvider.UserName.RemoveSurrogates();
        if (!signedIn || _ConnectionSettings.UseLocalState)
        {
            onComplete(null);
            return;
        }

        Bind(forced: false, binding =>
        {
            // A refusal that names no other player leaves nothing to choose, so it ends like a
            // success: the player's own profile is kept.
            if (binding is { Success: false, NewPlayerId: { } holder })
                AskForProfile(answer => OnProfileResponse(answer, new Guid(holder), onComplete));
            else
                onComplete(null);
        });
    });

    public void UpdateSocialUserName()
    {
        if (_SocialUserName.Length > 0)
            SharedLogicCommand.NicknameModule.SetUsername(_SocialUserName, userAction: false);
    }

    void Bind(bool forced, Action<SetFacebookIdResponse> then) => Ask("SetFacebookId", then, new Request
    {
        SetFacebookIdRequest = new SetFacebookIdRequest { FacebookId = _SocialLoginProvider.SocialPlatformId, Forced = forced },
    });

    void AskForProfile(Action<GetProfileByFacebookIdResponse> then) => Ask("GetProfileByFacebookId", then, new Request
    {
        GetProfileByFacebookIdRequest = new GetProfileByFacebookIdRequest { FacebookId = _SocialLoginProvider.SocialPlatformId },
    });

    void Ask<TAnswer>(string method, Action<TAnswer> then, Request header) =>
        _RequestQueue.SendRequest(method, header, (_, answer) => then(Serializer.Deserialize<TAnswer>(answer.Data!)));

    void OnProfileResponse(GetProfileByFacebookIdResponse answer, Guid holder, Action<UserProfile?> onComplete)
    {
        if (answer.ResultCode != GetProfileByFacebookIdCode.OK)
            Log.Warning("get profile by facebook result: " + answer.ResultCode);

        // If the other player has no progress, there is nothing to compare and the account is
        // bound to the current player without a question. With any other code the binding stays as
        // it is.
        if (answer.ResultCode == GetProfileByFacebookIdCode.OK)
            SelectStateOnConflictProgress(_UserProfile!, Serializer.Deserialize<UserProfile>(answer.Profile!), OnChosen);
        else if (answer.ResultCode == GetProfileByFacebookIdCode.USER_PROGRESS_NOT_FOUND)
            OnChosen(takeRemote: false);
        else
            onComplete(null);

        void OnChosen(bool takeRemote)
        {
            if (takeRemote)
            {
                // The init request carries no id of its own, so the queue's id is switched before
                // it is sent.
                _RequestQueue.PlayerId = holder;
                SendInitRequest(onComplete);
            }
            else
            {
                // The answer is ignored, because the own profile is kept whether or not the
                // binding succeeds.
                Bind(forced: true, _ => onComplete(null));
            }
        }
    }

    void SelectStateOnConflictProgress(UserProfile own, UserProfile remote, Action<bool> takeRemote)
    {
        var states = new Choice.SetupData(StateData.Of(own, _Definitions, local: true), StateData.Of(remote, _Definitions, local: false));
        // The player is asked only if both profiles have a best ship. Without one in the own
        // profile, the remote one is taken, even if it has none either; if only the remote one
        // lacks it, the own one stays.
        if (states.FirstState.BestShipDef is null || states.SecondState.BestShipDef is null)
        {
            takeRemote(states.FirstState.BestShipDef is null);
            return;
        }

        // Any result other than RemoteProfile keeps the player's own profile.
        _WindowsService.ScheduleWindowOpening<Choice, Choice.WindowResult, Choice.SetupData>(
            WindowsParameters.Default, states, result => takeRemote(result == Choice.WindowResult.RemoteProfile));
    }
}
