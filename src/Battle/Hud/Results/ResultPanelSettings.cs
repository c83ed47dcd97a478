using Zeph.Hud.Widgets;
using Zeph.Profile.Challenges;
using Zeph.UI;
using Zeph.UI.Timers;

namespace Zeph.Hud.Results;

/// <summary>
/// The result screen: the player's own result at the left, the teams at the right. Where there is no room for both, they are two pages.
/// </summary>
public sealed class ResultPanelSettings : RevealedView, ISceneSetting
{
    const float VerdictSeconds = 2, PlayerResultDelay = 0.4f, Travel = 16;
    const float Margin = 40, PersonalWidth = 560, Gap = 28, PagesBelowWidth = 1720, MaxContentWidth = 2080;

    /// <summary>Ignores clicks at first, since the player may still be firing when the battle ends.</summary>
    readonly PressDebounce _Debounce = new(0.8f);

    readonly CanvasGroup _Shade;
    readonly CanvasGroup _Content;
    readonly VerdictBanner _Banner;
    readonly RectTransform _PersonalPage, _TeamPage;
    readonly ResultButtons _Buttons;
    readonly RevealedView[] _Views;
    float _ContentDelay;
    bool _ShowsTeams;

    public ResultPanelSettings(IElement panel)
    {
        panel.Add(this);
        var shade = panel.Shade(0.55f);
        shade.Plate(Color.Lerp(Palette.Ally, Palette.Abyss, 0.65f).WithAlpha(0.75f)).Along(Anchor.Top, 320)
            .With(sky => sky.BlendedTo(sky.Color.WithAlpha(0)));
        _Shade = shade.Add(new CanvasGroup { Alpha = 0 });
        var content = panel.Box("content").Stretch();
        _Content = content.Add(new CanvasGroup { Alpha = 0 });
        ResultView = new ResultView(content);
        LevelUpView = new LevelUpView(content);

        var pages = content.Row(Gap, along: Align.Center, across: Align.Stretch).Along(Anchor.Top, 740, inwards: 214, margin: Margin);
        _PersonalPage = pages.Panel(0.92f).Sized(PersonalWidth, 0).AsColumn(12, new Insets(24, 16, 24, 24)).RectTransform;
        ShipView = new ShipSummaryView(_PersonalPage);
        BattleQualityResultView = new BattleQualityResultView(_PersonalPage);
        _PersonalPage.Divider();
        PersonalResultView = new PersonalResultView(_PersonalPage);
        _TeamPage = pages.Column(12).Grow();
        AlphaPlayers = new TeamResultTable(_TeamPage, Side.Ally);
        BravoPlayers = new TeamResultTable(_TeamPage, Side.Enemy);

        _Buttons = new ResultButtons(content, ShowPage).Along(Anchor.Bottom, 76, inwards: 28, margin: Margin);
        _Banner = new VerdictBanner(panel);
        _Views =
        [
            this, _Banner, AlphaPlayers, BravoPlayers,
            BattleQualityResultView, PersonalResultView, LevelUpView,
        ];
        panel.Add(new ChallengeBannerAtFoot());
        panel.Add(new PointerArea()).Clicked += _ => OnClicked();
        panel.RectTransform.SizeChanged += Arrange;
    }

    public ResultView ResultView { get; }
    public ShipSummaryView ShipView { get; }
    public BattleQualityResultView BattleQualityResultView { get; }
    public PersonalResultView PersonalResultView { get; }
    public LevelUpView LevelUpView { get; }
    public TeamResultTable AlphaPlayers { get; }
    public TeamResultTable BravoPlayers { get; }
    public Button PersonalResultButton => _Buttons.PersonalResultButton;
    public Button TeamResultButton => _Buttons.TeamResultButton;
    public Button BackButton => _Buttons.BackButton;
    public Button GoToMenuButton => _Buttons.GoToMenuButton;
    public Button NextBattleButton => _Buttons.NextBattleButton;
    public TimerController ReturnPortTimerController => _Buttons.ReturnPortTimerController;

    /// <summary>True until everything has appeared.</summary>
    public bool IsPresenting => Array.Exists(_Views, view => view.ShowTaskProgress);

    /// <summary>False until the buttons can be read: a key only ends the verdict and does not yet do what its button will say.</summary>
    public bool ShowsButtons => !ShowTaskProgress;

    public bool IgnoresPresses => _Debounce.IsOn;

    public override float Duration => _ContentDelay + Motion.Reward;

    /// <summary>The first time, the verdict has the screen to itself, and the player's own result appears piece by piece.</summary>
    public void Present(Verdict verdict, bool isFirstTime)
    {
        Skip();
        _Debounce.Restart();
        ResultView.SetResult(verdict);
        _ContentDelay = isFirstTime ? VerdictSeconds + Motion.PanelOut : 0;
        Play();
        float alliesShown = AlphaPlayers.Play(_ContentDelay);
        BravoPlayers.Play(alliesShown - Motion.Reward);
        if (isFirstTime)
        {
            _Banner.Announce(verdict.TitleKey, verdict.ReasonKey, verdict.Color, VerdictSeconds);
            float wheelFull = BattleQualityResultView.Play(_ContentDelay + PlayerResultDelay);
            LevelUpView.Play(PersonalResultView.Play(wheelFull) - Motion.Reward);
        }

        ShowPage(teams: false);
    }

    /// <inheritdoc cref="ResultButtons.AllowWatching"/>
    public void AllowWatching(bool allowed) => _Buttons.AllowWatching(allowed);

    /// <summary>Goes on ignoring input while the player is still firing.</summary>
    public void IgnorePresses() => _Debounce.Restart();

    /// <summary>Shows everything as it ends up.</summary>
    public void Skip()
    {
        foreach (var view in _Views.Where(view => view.ShowTaskProgress))
            view.Finish();
    }

    /// <summary>
    /// Lets the pointer and the focus ring reach the buttons only while these may be pressed. A player without a pointer must skip the show
    /// first.
    /// </summary>
    protected override void OnFrame()
    {
        base.OnFrame();
        bool isWithoutPointer = App.Input.UsesGamepad || Layer.Focus.IsShown;
        _Content.BlocksPointer = _Content.Alpha > 0 && !IgnoresPresses && !(IsPresenting && isWithoutPointer);
    }

    protected override void Draw(float seconds)
    {
        float progress = ProgressOf(seconds, _ContentDelay, Motion.Reward);
        _Shade.Alpha = progress;
        _Content.Alpha = progress;
        _Content.RectTransform.AnchoredPosition = new Vector2(0, Travel * (progress - 1));
    }

    void OnClicked()
    {
        if (_Debounce.TryAccept())
            Skip();
    }

    void ShowPage(bool teams)
    {
        _ShowsTeams = teams;
        Arrange();
    }

    void Arrange()
    {
        float width = RectTransform.Size.X;
        bool hasPages = width is > 0 and < PagesBelowWidth;
        _Content.Stretch(new Insets(Math.Max(width - MaxContentWidth, 0) / 2, 0));
        _PersonalPage.Shown(!hasPages || !_ShowsTeams);
        _TeamPage.Shown(!hasPages || _ShowsTeams);
        _Buttons.OfferPage(hasPages, _ShowsTeams);

        // Views on the hidden page get no frames in which to appear.
        foreach (var view in _Views.Where(view => view.ShowTaskProgress && !view.IsRunning))
            view.Finish();
    }
}
