using System.Collections;
using Quill.Contexts.Transitions;
using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Signals;

namespace Zeph.Contexts.Transitions;

/// <summary>The look of one change of scene: what hides the old scene and reveals the new one.</summary>
public abstract class BaseSceneTransitionProcessor
{
    [Dependency] protected readonly ISceneManager SceneManager = null!;
    [Dependency] protected readonly SignalBus SignalBus = null!;

    /// <summary>The scene that has been replaced and is not unloaded yet.</summary>
    string? _PreviousScene;

    protected virtual CoverScreen? Cover => null;

    public abstract IEnumerator PrepareTransition();

    public IEnumerator StartTransition(string sceneName, Action<bool> callback)
    {
        SignalBus.FireSignal(new AnalyticsSceneLoadStarted(sceneName));
        string previous = App.Current.Stage.Active.Name;
        yield return BeforeLoading();

        bool? loaded = null;
        SceneManager.LoadScene(sceneName, success => loaded = success, SceneLoad.Added);
        yield return Wait.Until(() => loaded is not null);
        if (loaded is true)
            _PreviousScene = previous;
        callback(loaded is true);
    }

    public abstract IEnumerator FinishTransition();

    /// <summary>Clears up after a transition that will never finish, so that neither its cover nor its old scene stays for good.</summary>
    public virtual void Abandon()
    {
        UnloadPreviousScene();
        Cover?.SetFade(0);
    }

    /// <summary>Returns what a routine waits for before the new scene is built; by default one frame.</summary>
    protected virtual IEnumerator? BeforeLoading() => null;

    protected Operation? UnloadPreviousScene()
    {
        if (_PreviousScene is not { } previous)
            return null;
        _PreviousScene = null;
        var unloading = SceneManager.UnloadScene(previous);

        // While both scenes were there, the new brain may have followed a camera of the old one.
        App.Current.Stage.Find<RigBrain>()?.Forget();
        return unloading;
    }
}
