using Quill.Composition;
using Quill.Online.Backend;
using Quill.UI.Windows;
using TamberLib.Fleet.Ships;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using VantorDI;
using Zeph.Online.Backend;

namespace Zeph.Tests.Online;

/// <summary>Desktops have no accounts and the backend links none, so the test plays both.</summary>
public sealed class SocialLoginTests
{
    [Theory]
    [InlineData(false, true, null, true)]
    [InlineData(true, false, null, false)]
    [InlineData(true, true, "Keep this one", false)]
    [InlineData(true, true, "Load this one", true)]
    public void Of_two_profiles_the_one_with_a_ship_is_taken_and_of_two_such_the_player_chooses(
        bool ownHasShip, bool remoteHasShip, string? button, bool takesRemote)
    {
        using var game = BootedGame.At(Shopping.Noon).CloseWindows();
        var defs = game.Get<Definitions>();
        var backend = new Backend(Profile(defs, ownHasShip), Profile(defs, remoteHasShip));
        var login = new LoginService();
        var container = CompositionRoot.GlobalContainer;
        var provider = new SignedIn();
        container.Inject(backend);
        container.Inject(provider);
        container.RegisterInstance<RequestQueue>(backend)
            .RegisterInstance<SocialLoginProvider>(provider)
            .RegisterInstance(new BackendConnectionSettings { UseLocalState = false })
            .Inject(login);
        game.App.Preferences.DeleteAll();

        List<UserProfile?> delivered = [];
        login.Login(_ => login.SocialLogin(delivered.Add));
        game.Wait(1);
        Assert.Equal(button is not null, game.Get<IWindowsService>().AnyWindow);
        if (button is not null)
            game.InFront<StateConflictWindow>().ButtonSaying(button).Click();
        game.Wait(1);
        login.UpdateSocialUserName();

        Assert.Equal(takesRemote ? backend.Remote.UserId : null, Assert.Single(delivered)?.UserId);
        Assert.Equal(!takesRemote, backend.WasForced);
        Assert.Equal("Marlinspike", game.Get<AccountInfoService>().Nickname);
    }

    [Fact]
    public void A_platform_without_accounts_holds_up_no_start()
    {
        using var game = BootedGame.At(Shopping.Noon).CloseWindows();
        var provider = new LoginProviderStub();
        CompositionRoot.GlobalContainer.Inject(provider);
        game.App.Preferences.DeleteAll();

        bool? answer = null;
        provider.Login(isLoggedIn => answer = isLoggedIn);
        game.Wait(1);

        Assert.False(answer);
    }

    [Theory]
    [InlineData(2f, 1, 0, true)]
    [InlineData(1.005f, 5, 10, false)]
    [InlineData(1.005f, 5, 11, true)]
    [InlineData(1f, 4, 99, false)]
    public void Rank_counts_before_level_and_level_before_experience(float rank, int level, int experience, bool isAhead)
    {
        var other = new StateData("", null, Rank: 1, Level: 5, Experience: 10, 0, "", Local: false);

        Assert.Equal(isAhead, (other with { Rank = rank, Level = level, Experience = experience }).IsAheadOf(other));
    }

    static UserProfile Profile(Definitions defs, bool hasShip)
    {
        var logic = new SharedLogicCore(DefaultStateFactory.MakeDefaultState(Guid.NewGuid()), defs);
        if (hasShip)
            logic.GetModule<StartShipModule>().AddStartShip(defs.StartShipDefs.First(ship => ship.PremiumPackId == "").Id);
        return Serializer.Deserialize<UserProfile>(logic.SerializedState);
    }

    sealed class SignedIn : SocialLoginProvider
    {
        public override bool IsAuthenticated => true;
        public override string UserName => "Marlin\U0001F41Fspike";
        public override string SocialPlatformId => "17";

        protected override void AuthenticatePlatform(Action<bool> callback) => callback(true);
    }

    sealed class Backend(UserProfile own, UserProfile remote) : RequestQueue, IDependent
    {
        public UserProfile Remote => remote;
        public bool WasForced { get; private set; }

        /// <summary>Does nothing, because every request completes at once and needs no frames.</summary>
        void IDependent.OnInjected() { }

        public override RequestQueueItem? SendRequest(
            string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data, byte[]? state, bool async)
        {
            WasForced |= header.SetFacebookIdRequest is { Forced: true };
            byte[] answer = method switch
            {
                "InitRequest" => Serializer.Serialize(PlayerId == new Guid(remote.UserId!) ? remote : own),
                "SetFacebookId" => Serializer.Serialize(new SetFacebookIdResponse { Success = WasForced, NewPlayerId = remote.UserId }),
                _ => Serializer.Serialize(new GetProfileByFacebookIdResponse { Profile = Serializer.Serialize(remote) }),
            };
            onComplete(new Response(), new DataCollection { Data = answer });
            return null;
        }
    }
}
