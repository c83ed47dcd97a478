/*
 * Builds the loading screen and keeps it up to date. Build lays out the parts and hands those that
 * change later to the component, which turns the radar's sweep each frame and shows the status ids
 * that arrive as LoadingStatusSignal. The signal bus may not exist yet, so Listen is tried at
 * creation and again in OnFrame until it has subscribed. SetLoadingScreen can put a picture over
 * the radar at any time after Build.
 */
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;
using Zeph.UI.Loading;
using static Zeph.Localization.Constants.LoadingStatusKeys;

namespace Zeph.UI;

/// <summary>The content of the loading scene: the logo on a radar screen, and a line with the progress.</summary>
public sealed class LoadingScreenView : Widget
{
    /// <summary>
    /// One turn takes 360 / 70, or about 5.1 seconds.
    /// </summary>
    const float SweepDegreesPerSecond = 70;

    /// <summary>In the order in which they come; the bar shows the place in this list.</summary>
    static readonly string[] _Statuses =
    [
        DefaultLoadingStatus, InitLogin, InitConnectToServer, GameUnloadGame, MenuStartLoad, MenuLoadScene, MenuLoadResources,
        MenuPrepareServices, MenuInitialize, MenuLoadEnding,
    ];

    SignalBus? _SignalBus;

    /// <summary>The part in which a picture can cover the radar.</summary>
    public required RectTransform Back { get; init; }
    public required Text Motto { get; init; }
    public required RectTransform Sweep { get; init; }
    public required Text Status { get; init; }
    public required Bar Progress { get; init; }

    public static SceneObject Build()
    {
        var screen = Ui.Screen("Loading", ScreenOrder.Loading);
        screen.Plate(Palette.Ink800).BlendedTo(Palette.Abyss).Stretch().CatchingPointer();
        var sweep = BuildRadar(screen.Box("radar").At(Anchor.Center, 0, 70));
        // Made after the radar and before the logo, so that a picture placed in it covers the one
        // but not the other.
        var back = screen.Box("back").Stretch();
        screen.CoverLogo();
        var motto = screen.Label("", new TextStyle(20), Palette.TextMid).Says("Game/Motto").At(Anchor.Center, 0, -32);
        new LoadingWidget(screen);

        var foot = screen.Column(16).At(Anchor.Bottom, 0, 72).Sized(560, 0);
        new LoaderWidget(foot);
        var status = foot.Label("", TextStyle.PanelTitle).Aligned(TextAlign.Center);
        var progress = foot.Bar(Palette.Signal);
        return screen.Add(new LoadingScreenView
        {
            Back = back, Motto = motto, Sweep = sweep, Status = status, Progress = progress,
        }).Object;
    }

    /// <summary>
    /// Shows a holiday's picture behind the logo. The picture is darker towards the bottom, and the motto would be unreadable on it.
    /// </summary>
    public void SetLoadingScreen(Texture picture)
    {
        // The cast prevents an integer division, which would turn 1920 / 1080 into 1 and distort
        // the picture.
        var fitter = new AspectFitter { Ratio = (float)picture.Width / picture.Height, Mode = AspectMode.CoverParent };
        Back.Image(picture).At(Anchor.Center).Add(fitter);
        Motto.Shown(false);
        Back.Plate(Palette.Abyss.WithAlpha(0.15f)).BlendedTo(Palette.Abyss.WithAlpha(0.75f)).Stretch();
    }

    protected override void OnCreated()
    {
        // Gives the label and the bar a first state, since no signal can arrive before Listen has
        // subscribed.
        Show(DefaultLoadingStatus);
        Listen();
    }

    protected override void OnEnabled() => App.Graphics.Curtains.Add(this);

    protected override void OnDisabled() => App.Graphics.Curtains.Remove(this);

    protected override void OnFrame()
    {
        Listen();
        // The remainder is taken before the cast to float, so the angle stays below 360 however
        // long the game runs.
        Sweep.Turned((float)(App.Clock.RealTime * SweepDegreesPerSecond % 360));
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    static RectTransform BuildRadar(RectTransform radar)
    {
        const float Diameter = 760;
        const int AfterglowSteps = 24;
        radar.Plate(Palette.Info.WithAlpha(0.16f), Contour.Round).With(glow => glow.Blend = Blend.Glow).Sized(1300).At(Anchor.Center);
        // Larger rings are fainter: share 0.8 gives a diameter of 608 and an opacity of 0.175,
        // share 2.1 gives 1596 and about 0.067.
        foreach (float share in (float[])[0.8f, 1, 1.5f, 2.1f])
            radar.Ring(Diameter * share, 1.5f, Palette.Line.WithAlpha(0.14f / share)).At(Anchor.Center);
        Scale(ticks: 120, length: 10, opacity: 0.3f, gap: 0.9f);
        Scale(ticks: 12, length: 24, opacity: 0.55f, gap: 0.986f);

        var sweep = radar.Box("sweep").At(Anchor.Center);
        // The arcs share one starting edge and grow from 3 to 72 degrees. All 24 overlap in the
        // first 3 degrees and just one reaches the last 3, so their faint layers add up to a
        // fading trail.
        for (int step = 1; step <= AfterglowSteps; step++)
            sweep.Ring(Diameter, 4, Palette.Signal.WithAlpha(0.1f)).At(Anchor.Center).Sweep = -3 * step;
        return sweep;

        void Scale(int ticks, float length, float opacity, float gap) => radar
            .Ring(Diameter - 12, length, Palette.Line.WithAlpha(opacity))
            .At(Anchor.Center)
            .With(ring => (ring.Pieces, ring.Gap, ring.From) = (ticks, gap, 180f / ticks));
    }

    /// <summary>At the start of the game this screen is created before the signal bus.</summary>
    void Listen()
    {
        if (_SignalBus is not null)
            return;
        // Stays null while there is no container or no bus in it, and the next frame tries again;
        // once it is set, the check above prevents a second subscription.
        _SignalBus = ContainerHolder.Container?.Resolve<SignalBus>();
        _SignalBus?.Subscribe<LoadingStatusSignal>(signal => Show(signal.StatusId), this);
    }

    void Show(string statusId)
    {
        Status.Says(GetLoadingScreenKey(statusId));
        // The place counts from one: MenuLoadScene, at index 5 of 10, gives 0.6, and the last
        // status fills the bar. An id that is not in the list has index -1 and empties it.
        Progress.Value = (Array.IndexOf(_Statuses, statusId) + 1f) / _Statuses.Length;
    }
}
