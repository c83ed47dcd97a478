using System.Collections;
using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Rendering.Cameras;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Contexts.Transitions;

/// <summary>A transition through white in which the camera flies. Without a target for the flight, only the white remains.</summary>
public abstract class FlightTransitionProcessor : BaseSceneTransitionProcessor
{
    [Dependency] protected readonly WhiteFadeScreen WhiteFadeScreen = null!;
    [Dependency] protected readonly ICameraTargetFinder CameraTarget = null!;

    protected override CoverScreen Cover => WhiteFadeScreen;

    /// <summary>
    /// The camera of the scene that the current context loaded last. Resolved each time, because a transition outlives contexts.
    /// </summary>
    protected static MMTransferCamera? Transfer => ContainerHolder.Container.Resolve<MMTransferCamera>().IfAlive();

    /// <inheritdoc cref="Transfer"/>
    protected static MainCamera? Main => ContainerHolder.Container.Resolve<MainCamera>().IfAlive();

    protected Transform? Ship => CameraTarget.Find() ?? Transfer?.Subject.IfAlive();

    /// <summary>Makes the next blend of a brain a flight; with 0 seconds, a cut.</summary>
    protected static void FlyNext(RigBrain brain, float seconds, ICustomBlender? blender, Action? begun = null)
    {
        brain.BlendCreated += Change;

        void Change(CameraBlend blend)
        {
            brain.BlendCreated -= Change;
            blend.Duration = seconds;
            blend.Blender = blender;
            begun?.Invoke();
        }
    }
}

/// <summary>A flight that ends in the matchmaking scene.</summary>
public abstract class ToMatchmakingTransitionProcessor : FlightTransitionProcessor
{
    float _DelayToUnFadeStart;

    public override IEnumerator PrepareTransition()
    {
        if (Transfer is { } transfer && Main is { } main && StartFlight(transfer, main) is { } blender)
        {
            // The flight continues into the white, so that the player never sees it stop.
            FlyNext(main.Brain, transfer.DelayToFadeStart + CoverScreen.FadeSeconds, blender);
            _DelayToUnFadeStart = transfer.DelayToUnFadeStart;
            yield return Wait.Seconds(transfer.DelayToFadeStart);
        }

        WhiteFadeScreen.ShowsActivity = false;
        yield return WhiteFadeScreen.SetFade(1);
    }

    public override IEnumerator FinishTransition()
    {
        yield return UnloadPreviousScene();
        yield return null;
        SignalBus.FireSignal(new SetMMCameraSignal(IsNear: false));
        yield return WhiteFadeScreen.SetFade(0);
        yield return Wait.Seconds(_DelayToUnFadeStart);
    }

    /// <summary>Places the transfer camera and returns the way to blend to it; null for no flight.</summary>
    protected abstract ICustomBlender? StartFlight(MMTransferCamera transfer, MainCamera main);
}

/// <summary>From the port: towards the ship and into the white.</summary>
public sealed class IntoMMSceneTransitionProcessor : ToMatchmakingTransitionProcessor
{
    protected override ICustomBlender? StartFlight(MMTransferCamera transfer, MainCamera main)
    {
        if (Ship is not { } ship)
            return null;
        var toCamera = main.Transform.Position - ship.Position;
        transfer.TakeOver(ship.Position + Vectors.Up * transfer.TargetHeight + toCamera * transfer.TargetOffset, ship);
        return new LookAtBlendB();
    }
}

/// <summary>From one battle on to the next: up into the clouds.</summary>
public sealed class FromGameIntoMMSceneTransitionProcessor : ToMatchmakingTransitionProcessor
{
    protected override ICustomBlender StartFlight(MMTransferCamera transfer, MainCamera main)
    {
        var camera = main.Transform;
        transfer.TakeOver(camera.Position + Vectors.Up * transfer.TargetHeight - camera.Forward * transfer.TargetOffset, lookAt: null);
        ContainerHolder.Container.Resolve<UIPanelService>()?.SwitchToState<PrepareUIState>(needSaveHistory: true);
        return new LookDown();
    }
}

/// <summary>From the matchmaking scene into the battle: out of the white and down to the ship.</summary>
public sealed class IntoGameTransition : FlightTransitionProcessor
{
    const float ApproachSeconds = 0.8f;

    [Dependency] readonly FadeLogoScreen _Logo = null!;

    /// <summary>A game that starts in a test drive passes the matchmaking scene behind the logo, and needs no other cover.</summary>
    bool IsBehindLogo => _Logo.Fraction > 0;

    protected override CoverScreen Cover => IsBehindLogo ? _Logo : WhiteFadeScreen;

    public override IEnumerator PrepareTransition()
    {
        if (IsBehindLogo)
            yield break;
        SignalBus.FireSignal(new SetMMCameraSignal(IsNear: true));
        yield return Wait.Seconds(ApproachSeconds);

        // The map is built behind this cover. Meanwhile the player can read who fights; that page has its own sign of activity.
        var page = App.Current.Stage.Find<LastingPage>();
        page?.RiseAbove(WhiteFadeScreen);
        WhiteFadeScreen.ShowsActivity = page is null;
        yield return WhiteFadeScreen.SetFade(1);
    }

    public override IEnumerator FinishTransition()
    {
        yield return UnloadPreviousScene();

        // The battle's own camera needs these frames to find its ship.
        yield return null;
        yield return null;
        float flightSeconds = 0;
        if (Transfer is { } transfer && Main is { } main && Ship is { } ship)
        {
            flightSeconds = transfer.ArrivalSeconds;
            FlyNext(main.Brain, seconds: 0, blender: null);
            transfer.TakeOver(ship.Position + Vectors.Up * transfer.TargetHeight + ship.Forward * transfer.TargetOffset, ship);
            AnnounceCut();
            yield return null;
            FlyNext(main.Brain, flightSeconds + CoverScreen.FadeSeconds, new LookAtBlendA(), AnnounceCut);
            transfer.Camera.Enabled = false;
        }

        yield return Cover.SetFade(0);
        yield return Wait.Seconds(flightSeconds);
        SignalBus.FireSignal(new StartRotateCameraSignal());
    }

    void AnnounceCut() => SignalBus.FireSignal(new CameraCutStartSignal());
}
