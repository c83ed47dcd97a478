using Zeph.Contexts;
using Zeph.Contexts.Transitions;
using Zeph.Localization;
using Zeph.Online;
using Zeph.UI;
using Zeph.UI.Timers;

namespace Zeph.Matchmaking;

/// <summary>What the player sees while a battle is prepared: the map, how many have come, then both teams, and the stage reached.</summary>
public sealed class MatchmakingScreen : ScreenWidget
{
    /// <summary>Seconds after which a search for bots ends, however many it has found.</summary>
    const float MaxSearchSeconds = 30;
    const float Margin = 40;
    const int Places = MatchmakerDataToolService.TeamsCount * MatchmakerDataToolService.PlayerInTeam;

    [Dependency] readonly OnlineSession? _Session;

    readonly bool _SeeksPlayers;

    /// <param name="seeksPlayers">A test drive waits for nobody.</param>
    public MatchmakingScreen(SceneObject parent, bool seeksPlayers = true)
    {
        _SeeksPlayers = seeksPlayers;
        var behind = Ui.Screen("MatchmakingBackdrop", parent: parent);
        behind.EdgeShade(Anchor.Top, depth: 300, opacity: 0.7f);
        behind.EdgeShade(Anchor.Bottom, depth: 320, opacity: 0.85f);
        var screen = Ui.Screen("Matchmaking", order: 1, parent);
        screen.MaxWidth = Metrics.MaxCanvasWidth;

        var heading = screen.Column(4, across: Align.Center).At(Anchor.Top, 0, 56);
        var bar = screen.Panel().AsRow(16, new Insets(24, 16)).At(Anchor.Bottom, 0, 72);
        bar.Spinner(28, Palette.Signal);
        var status = bar.Label("", TextStyle.PanelTitle).Says("Matchmaking/Preparing").Sized(340, 0);
        status.Add(new MatchmakerStatusController { StatusText = status });
        var found = bar.Row(8, new Insets(0, 0, 12, 0)).Shown(seeksPlayers);
        found.Icon("team", 24, Palette.TextMid);
        var elapsed = bar.Label("", TextStyle.Figure(32), Palette.Signal);
        var limit = bar.Label("", TextStyle.Figure(20), Palette.TextMid).Shown(seeksPlayers);

        var notice = screen.Panel().AsRow(16, new Insets(24, 16)).At(Anchor.Bottom, 0, 168).Shown(false);
        notice.Icon("info", 28, Palette.Signal);

        Title = heading.Label("", TextStyle.Showpiece).Says("Matchmaking/Title").Rimmed();
        Description = heading.Label("", TextStyle.PanelTitle, Palette.TextHi).Rimmed();
        Notice = notice.Label("", TextStyle.WindowTitle, Palette.Signal);
        Found = found.Label("", TextStyle.Figure(24));
        ActiveTimer = elapsed.Add(new TimeTimerController { Text = elapsed });
        StaticTimer = limit.Add(new TimeTimerController { Text = limit });
        Allies = new TeamPlaces(screen, "Matchmaking/Allies", Palette.Ally).At(Anchor.Left, Margin).Shown(seeksPlayers);
        Enemies = new TeamPlaces(screen, "Matchmaking/Enemies", Palette.Enemy).At(Anchor.Right, Margin).Shown(seeksPlayers);
        screen.Add(this);
    }

    public Text Title { get; }
    public Text Description { get; }

    /// <summary>What became of the battle before this one, for a player who has just missed its end.</summary>
    public Text Notice { get; }

    /// <summary>How many players have come. Who fights on which side is decided only when the match closes.</summary>
    public Text Found { get; }
    public TimerController ActiveTimer { get; }
    public TimerController StaticTimer { get; }
    public TeamPlaces Allies { get; }
    public TeamPlaces Enemies { get; }

    protected override void OnCreated() => Connect();

    protected override void OnConnected()
    {
        StaticTimer.SetWrapper("Matchmaking/Limit");
        StaticTimer.DisplayStaticValue(MaxSearchSeconds);

        // A server decides by itself how long it waits for friends.
        if (_Session?.Server is not null)
            StaticTimer.Object.Active = false;
        ActiveTimer.StartAscendingTimer();
        ShowFound(0);
        Listen<LastBattleOverSignal>(_ => BeginNewSearch());
        Listen<MatchSearchProgressSignal>(OnProgress);
        Listen<MatchRosterSignal>(OnRoster);
    }

    void BeginNewSearch()
    {
        Notice.Says("Matchmaking/LastBattleOver").Object.Parent!.Active = true;
        Title.Says("Matchmaking/Title");
        Description.Literal = "";
        ShowFound(0);
    }

    void OnProgress(MatchSearchProgressSignal progress)
    {
        ShowFound(progress.PlayersInRoom);

        // Until the map is chosen, others can still join the match.
        if (progress.Map is null && Description.Value == "")
            Description.Says("Matchmaking/FriendsCanJoin");
        ShowMap(progress.Map);
    }

    void OnRoster(MatchRosterSignal roster)
    {
        Found.Object.Parent!.Active = false;
        StaticTimer.Object.Active = false;
        Allies.ShowCrews([.. roster.Allies.OrderByDescending(crew => crew.IsLocal)]);
        Enemies.ShowCrews(roster.Enemies);
        ShowMap(roster.Map);
        if (_SeeksPlayers)
            this.Add(new LastingPage());
    }

    void ShowFound(int players) => Found.Says("Matchmaking/Count", players, Places);

    void ShowMap(string? id)
    {
        if (id is null || !GameStartService.GameMaps.Contains(id))
            return;
        Title.Says("MapName/" + id);
        Description.Says("MapDescription/" + id);
    }
}
