using System.Collections;
using Zeph.Signals;

namespace Zeph.Contexts.Transitions;

/// <summary>No cover: for leaving the loading scene, which hides the next one by itself.</summary>
public sealed class CleanSceneTransitionProcessor : BaseSceneTransitionProcessor
{
    public override IEnumerator PrepareTransition()
    {
        yield return null;
    }

    public override IEnumerator FinishTransition()
    {
        yield return null;
        UnloadPreviousScene();
    }
}

/// <summary>Fades a cover in, changes the scene behind it and fades it out.</summary>
public abstract class CoveredTransitionProcessor<TCover> : BaseSceneTransitionProcessor where TCover : CoverScreen
{
    [Dependency] protected readonly TCover FadeScreen = null!;

    protected override CoverScreen Cover => FadeScreen;

    public override IEnumerator PrepareTransition() => FadeScreen.SetFade(1);

    public override IEnumerator FinishTransition()
    {
        yield return UnloadPreviousScene();
        yield return Reveal();
    }

    protected override IEnumerator BeforeLoading() => FadeScreen.SetFade(1);

    protected virtual IEnumerator Reveal() => FadeScreen.SetFade(0);
}

/// <summary>Through black.</summary>
public sealed class DefaultSceneTransitionProcessor : CoveredTransitionProcessor<FadeScreen>;

/// <summary>Through the logo.</summary>
public sealed class FirstSceneTransitionProcessor : CoveredTransitionProcessor<FadeLogoScreen>;

/// <summary>Behind the logo, which stays until a <see cref="FirstSceneTransitionProcessor"/> removes it.</summary>
public sealed class FadeSceneTransitionProcessor : CoveredTransitionProcessor<FadeLogoScreen>
{
    protected override IEnumerator Reveal() => FadeScreen.SetFade(1);
}

/// <summary>Through black into the matchmaking scene, for a battle that is not started from the port.</summary>
public sealed class ToForceGameTransitionProcessor : CoveredTransitionProcessor<FadeScreen>
{
    const float SettleSeconds = 1.3f;

    protected override IEnumerator Reveal()
    {
        yield return null;
        SignalBus.FireSignal(new SetMMCameraSignal(IsNear: false));
        yield return FadeScreen.SetFade(0);
        yield return Wait.Seconds(SettleSeconds);
    }
}
