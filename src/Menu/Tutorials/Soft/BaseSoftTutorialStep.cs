using Quill.UI.Windows;
using Zeph.Profile.Challenges;
using Zeph.Profile.Tutorials;
using Zeph.Shell;

namespace Zeph.Tutorials.Soft;

/// <summary>Points at one control for as long as that is the next thing to press.</summary>
public abstract class BaseSoftTutorialStep
{
    /// <summary>Up to this stage of the rookie path a pointer shows the way, after it only a ring.</summary>
    const int LastStageWithHand = 2;

    [Dependency] protected readonly IWindowsService UIWindowsService = null!;
    [Dependency] readonly GestureHintManager _GestureHintManager = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;

    string _Gesture = Constants.Gestures.CircleClickHint;

    /// <summary>What the step points at; null while the step does not apply, or its control is missing.</summary>
    public abstract IElement? Target { get; }

    public bool CanBeActive => Target?.RectTransform.Object.ActiveInHierarchy == true;

    PointingHand Hand => field ??= new PointingHand(_GestureHintManager);

    /// <summary>Scrolls the target into view once. After that the player controls the list.</summary>
    public void Initialize()
    {
        bool isEarly = _RookiePathService.TryGetActiveStageIndex(out int stage) && stage <= LastStageWithHand;
        _Gesture = isEarly ? Constants.Gestures.HandClickHint : Constants.Gestures.CircleClickHint;
        Target!.RectTransform.Object.Find<ScrollView>(Scope.Ancestors)?.RevealSoon(Target);
    }

    /// <summary>Runs every frame. Does not point at a target that is scrolled away or covered.</summary>
    public void PlayStep()
    {
        var target = Target!.RectTransform;
        if (App.Current.Interface.HitAt(target.WorldRect.Center)?.Object.IsWithin(target.Object) == true)
            Hand.PointAt(target, _Gesture);
        else
            Hand.Hide();
    }

    public void Finish() => Hand.Hide();
}

/// <summary>A step on one screen of the port. Any window ends it.</summary>
public abstract class SimpleSoftTutorialHintStep<TState> : BaseSoftTutorialStep where TState : UIState
{
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    public sealed override IElement? Target => _UIPanelService.IsCurrentState<TState>() && !UIWindowsService.AnyWindow ? Control : null;

    /// <summary>Asked only while the screen is shown; null while there is nothing to point at.</summary>
    protected abstract IElement? Control { get; }
}
