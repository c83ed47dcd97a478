using System.Collections;
using Quill.Toolbox;
using Quill.UI.Animations;
using Vantor.Interface;

namespace Zeph.Profile.Tutorials;

/// <summary>A small moving picture that shows where to click. <see cref="GestureHintManager"/> makes and places it.</summary>
public class GestureHint : Widget
{
    Routine? _CurrentFadeTask;

    /// <summary>Whether the gesture is in use, even if it is not visible.</summary>
    public bool IsActive { get; private set; }

    public void Show()
    {
        IsActive = true;
        SetVisibility(true);
    }

    public void Hide()
    {
        IsActive = false;
        SetVisibility(false);
    }

    /// <summary>Does nothing while its object is inactive.</summary>
    public void SetVisibility(bool visible) => this.StartFiberSafe(Fade(visible), ref _CurrentFadeTask);

    IEnumerator Fade(bool visible) => UIAnimationTools.ActivateCanvasGroup(Object.Require<CanvasGroup>(), visible);
}

/// <summary>A pointer that repeatedly slides from an anchor in a direction, to show how to drag.</summary>
public sealed class MovingHandHint : GestureHint
{
    const float MaxHandOffset = 120, FadeTime = 0.25f, StartMoveTime = 0.25f, EndMoveTime = 1.25f;
    const float CycleSeconds = EndMoveTime - StartMoveTime + 2 * FadeTime;

    /// <summary>When the pointer arrives, its target follows a new direction by this many units per frame.</summary>
    const float TargetDamping = 4;

    Transform? _Anchor;
    double _StartTime;
    Vector2 _Target, _NextTarget;

    public required CanvasGroup Hand { get; init; }

    [UnusedByGame]
    public void Initialize(Transform anchor)
    {
        _Anchor = anchor;
        _StartTime = App.Clock.GameTime;
    }

    /// <param name="offset">A length of 1 is the whole slide.</param>
    public void UpdateTarget(Vector2 offset) => _NextTarget = offset * MaxHandOffset;

    [UnusedByGame]
    public void SetActive(bool active) => Object.Active = active;

    protected override void OnEnabled() => _StartTime = App.Clock.GameTime;

    protected override void OnFrame()
    {
        if (_Anchor?.Object.IsAlive() == true)
            Transform.Position = _Anchor.Position;
        float time = (float)((App.Clock.GameTime - _StartTime) % CycleSeconds);
        float progress = Maths.InverseLerp(StartMoveTime, EndMoveTime, time);
        var left = _NextTarget - _Target;
        _Target += progress > 0 ? left.ClampLength(TargetDamping / progress) : left;
        Hand.RectTransform.AnchoredPosition = _Target * progress;
        Hand.Alpha = Math.Min(time, CycleSeconds - time) / FadeTime;
    }
}
