using System.Collections;
using Quill.Toolbox;

namespace Quill.Rendering.Effects;

/// <summary>Something to see for a while. It is active while it plays, and switches itself off when its routine has ended.</summary>
public abstract class VisualEffect : Component
{
    Routine? _PlayFiber;

    /// <summary>Raised once, at the end of a play. Subscribers are removed afterwards.</summary>
    public event Action<VisualEffect>? OnComplete;

    public VisualEffectService? VisualEffectService { get; private set; }
    public bool Playing => Object.Active;

    /// <summary>The pool to which the effect returns when it has played.</summary>
    internal PrefabPool<VisualEffect>? Pool { get; set; }

    public virtual void Initialize(VisualEffectService service) => VisualEffectService = service;

    public void Play()
    {
        if (Playing)
        {
            Log.Error($"can't play effect, {GetType().Name} is already playing!");
            return;
        }

        Object.Active = true;
        this.StartFiberSafe(PlayFiberMain(), ref _PlayFiber);
    }

    /// <summary>Asks the effect to come to its end.</summary>
    public virtual void Stop() { }

    protected virtual void BeforePlay() { }
    protected virtual void AfterPlay() { }
    protected abstract IEnumerator PlayFiber();

    IEnumerator PlayFiberMain()
    {
        BeforePlay();
        yield return PlayFiber();
        AfterPlay();
        Pool?.Push(this, disableOnPush: false);
        OnComplete?.Invoke(this);
        OnComplete = null;
        Object.Active = false;
    }
}
