/*
 * Shows a player's short profile, or a loading page until it has arrived. InitializeWindow fills
 * the window at once if the profile is already loaded; otherwise it listens for the loading signal
 * and requests the profile. OnProfilesLoaded then either calls Fill or turns the loading page into
 * a message of failure. The profile's blocks are built by the first Fill, so nothing may touch
 * them earlier. The report button works from _Setup alone and doesn't need the profile.
 */
using Quill.Signals;
using Quill.UI.Windows;
using Zeph.Online.Backend;
using Zeph.Online.Chat;
using Zeph.Profile.Inventory;
using Zeph.UI.Windows;

namespace Zeph.Social.Profiles;

public enum MiniProfileResult { Ok }

/// <param name="Channel">The chat's channel from which the window was opened; empty for a private conversation.</param>
public sealed record MiniProfileSetup(Guid Player, string Channel);

/// <summary>The short profile of any player, with a button to report them.</summary>
[Window("MiniProfileWindow")]
public sealed class MiniProfileWindow : ZephWindowBase<MiniProfileResult, MiniProfileSetup>
{
    const float Width = 1400, CardWidth = 380, BodyHeight = 365;

    [Dependency] readonly LoadPlayerProfilesService _LoadPlayerProfilesService = null!;
    [Dependency] readonly ChatReportService _ChatReportService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    MiniProfileSetup _Setup = null!;
    RectTransform _Page = null!, _LoadingScreen = null!;
    Spinner _Spinner = null!;
    Text _LoadingText = null!;
    /// <summary>
    /// Null until the first Fill. The two statistic blocks below are built together with it, so
    /// this field stands for all three.
    /// </summary>
    CustomProfileBlock? _CustomProfileBlock;
    GlobalStatisticBlock _MainStats = null!;
    ShipStatisticBlock _FeaturedShipStats = null!;

    public Button ReportUserButton { get; private set; } = null!;

    protected override void Build()
    {
        var window = this.Window("", Width, CloseWindow);
        window.Title.Says(Constants.MenuStringKeys.MainProfileKey);
        // The page and the loading screen have the same height, so the window keeps its size when
        // one replaces the other.
        _Page = window.Body.Row(16, across: Align.Stretch).Sized(0, BodyHeight);
        _LoadingScreen = window.Body.Column(16, along: Align.Center, across: Align.Center).Sized(0, BodyHeight);
        _Spinner = _LoadingScreen.Spinner(48);
        _LoadingText = _LoadingScreen.Label("", new TextStyle(18), Palette.TextMid);
        ReportUserButton = window.Footer.Button("", Report, ButtonKind.Quiet, "report").Says("Profile/Report");
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }

    protected override void InitializeWindow(MiniProfileSetup setup)
    {
        _Setup = setup;
        // Players can't report themselves.
        ReportUserButton.Shown(setup.Player != _AccountInfoService.PlayerIdGuid);
        if (_LoadPlayerProfilesService.GetPlayerProfileData(setup.Player) is { } profile)
        {
            Fill(profile);
            return;
        }

        ShowLoading(hasFailed: false);
        // Listening starts before the request, so an answer that comes at once isn't missed.
        Listen<LoadPlayerProfilesSignal>(OnProfilesLoaded);
        _LoadPlayerProfilesService.LoadPlayerProfile(setup.Player);
    }

    void OnProfilesLoaded(LoadPlayerProfilesSignal signal)
    {
        // The signal lists several players and may answer someone else's request; the window waits
        // on until its own player is among them.
        if (!signal.PlayerIds.Any(each => each.PlayerId == _Setup.Player))
            return;
        // The signal alone doesn't mean success: if the player is named but has no data, loading
        // has failed.
        if (_LoadPlayerProfilesService.GetPlayerProfileData(_Setup.Player) is { } profile)
            Fill(profile);
        else
            ShowLoading(hasFailed: true);
    }

    void ShowLoading(bool hasFailed)
    {
        _Page.Shown(false);
        _LoadingScreen.Shown(true);
        // After a failure the spinner goes and only the text stays.
        _Spinner.Shown(!hasFailed);
        _LoadingText.Says(hasFailed ? "Profile/NotLoaded" : "Profile/Loading");
    }

    void Fill(PlayerProfileData profile)
    {
        _LoadingScreen.Shown(false);
        _Page.Shown(true);
        // This must come before the statistics are applied, because BuildBlocks also creates
        // _MainStats and _FeaturedShipStats.
        _CustomProfileBlock ??= BuildBlocks();
        _MainStats.ApplyStats(ProfileUtils.AggregateGlobalStatistics(profile), StatisticBlock.MainStats);

        // Another player's ship may be one that this version does not know.
        var featured = ProfileUtils.FindFeaturedShipStatistics(profile);
        // Null if there is no featured ship or if the inventory has no definition for it. In both
        // cases the ship is left out and the rest of the profile is still shown.
        string? shipId = featured is not null && _InventoryService.InventoryDefsDict.ContainsKey(featured.ShipId!) ? featured.ShipId : null;
        // The long Setup is used because the short one would take the featured ship from the
        // profile without this check.
        _CustomProfileBlock.Setup(
            profile.Nickname, profile.Level, profile.Experience, profile.ModeratorExpireTicks, shipId,
            profile.ShipConfiguration?.ItemsModelIds ?? []);
        _FeaturedShipStats.Shown(shipId is not null);
        if (shipId is null)
            return;
        // Here featured can't be null, since shipId is only set from it.
        _FeaturedShipStats.ApplyStats(featured!, StatisticBlock.ShipsStats);
        _FeaturedShipStats.SetupItems(profile, shipId);
    }

    /// <summary>
    /// Called when the first profile is shown: the blocks need the port's services, which a window does not have when it is built.
    /// </summary>
    CustomProfileBlock BuildBlocks()
    {
        // The card is added first and has a fixed width, so it stands before the figures, which
        // take the rest of the row.
        var card = new CustomProfileBlock(_Page).Sized(CardWidth, 0);
        var figures = _Page.Column(16).Grow();
        _MainStats = new GlobalStatisticBlock(figures);
        _FeaturedShipStats = new ShipStatisticBlock(figures);
        return card;
    }

    void Report()
    {
        // The check uses the channel as well as the player. If it finds a report, the player gets
        // a notification and no second report is sent.
        if (_ChatReportService.PlayerIsReported(_Setup.Player, _Setup.Channel))
            _SignalBus.FireSignal(new ReportBlockedNotificationSignal());
        else
            _ChatReportService.SendReport(_Setup.Player, _Setup.Channel);
    }
}
