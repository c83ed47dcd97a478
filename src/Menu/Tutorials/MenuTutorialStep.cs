using System.Collections;
using Quill.Composition;
using Quill.UI.Windows;
using Zeph.Devices;
using Zeph.Events;
using Zeph.Profile.Tutorials;
using Zeph.Shell;
using Zeph.UI.Parts;

namespace Zeph.Tutorials;

/// <summary>One thing that a lesson in port asks the player to press.</summary>
/// <param name="Target">Called every frame, since screens build and move their controls; null while it is not there.</param>
/// <param name="Hint">The name of the sentence that goes with it.</param>
public sealed record Cue(Func<IElement?> Target, Func<bool> IsDone, string? Hint = null)
{
    /// <summary>What stays legible beside the target, though it cannot be pressed.</summary>
    public Func<IElement?>? Reading { get; init; }

    public Insets ReadingMargins { get; init; }

    /// <summary>Without a place, the hint stands above or below the target.</summary>
    public RectPositionData? HintPlace { get; init; }
}

/// <summary>A step of a lesson in port: it highlights one control after another, and the confirm key presses the highlighted one.</summary>
public abstract class MenuTutorialStep : TutorialStepBase
{
    /// <summary>Seconds from the highlight to the sentence, which waits for the screen to settle, and to the hand.</summary>
    const float HintDelay = 0.35f, ShowHandDelay = 1.5f;

    /// <summary>Seconds for which a control may be missing. After that the lesson goes on without it.</summary>
    const float Patience = 2;

    /// <summary>Half the sentence's panel with the screen's margin, and its distance from the target.</summary>
    const float HintReach = 450, HintDistance = 56;

    [Dependency] protected readonly UIPanelService _UIPanelService = null!;
    [Dependency] protected readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly TutorialHighlighterService _Highlighter = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly GestureHintManager _GestureHintManager = null!;
    [Dependency] readonly MenuSwitcherPanel _Switcher = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly InputService _InputService = null!;

    /// <summary>The highlighted control, if any.</summary>
    public Selectable? Highlighted { get; private set; }

    PointingHand Hand => field ??= new PointingHand(_GestureHintManager);

    public override void DeInitialize() => ClearHighlight();

    protected Cue ToTab<TState>(string tabId) where TState : UIState =>
        new(() => _Switcher.TabSwitcher[tabId], _UIPanelService.IsCurrentState<TState>, StepId);

    /// <summary>Waits for the window that shows a reward, and has the player take it.</summary>
    protected IEnumerator TakeReward()
    {
        double deadline = Clock.Current.RealTime + Patience;
        yield return Wait.Until(() => Front<RewardWindow>() is not null || Clock.Current.RealTime > deadline);
        yield return PointAt(new Cue(
            () => Front<RewardWindow>() is { IsEntering: false } window ? window.OkButton : null, () => Front<RewardWindow>() is null));
    }

    protected T? Front<T>() where T : WindowBase => _UIWindowsService.GetActiveWindow() as T;

    protected IEnumerator PointAt(Cue cue)
    {
        // The key that ended the previous cue must not count for this one.
        yield return Wait.NextFrame;
        yield return Wait.While(() => _CompositionRoot.SwitchInProgress && !cue.IsDone());

        float highlightedFor = 0, missingFor = 0;
        while (!cue.IsDone() && missingFor < Patience)
        {
            var target = cue.Target();
            var control = ControlOf(target);
            if (control != Highlighted)
            {
                ClearHighlight();
                highlightedFor = 0;
                if (control is not null)
                    Highlight(cue, target!, control);
            }

            float seconds = Clock.Current.DeltaTime;
            missingFor = control is null && !_UIWindowsService.AnyWindow ? missingFor + seconds : 0;
            if (control is not null)
            {
                highlightedFor += seconds;
                UpdateHighlight(cue, target!, control, highlightedFor);
            }

            yield return Wait.NextFrame;
        }

        if (missingFor >= Patience)
            Log.Warning($"The lesson's step {StepId} goes on without the control for '{cue.Hint}'.");
        ClearHighlight();
    }

    static RectPositionData PlaceBeside(RectTransform target)
    {
        var screen = target.Canvas!.Root.RectTransform;
        var area = screen.ToLocal(target.WorldRect);
        float room = Math.Max(0, screen.Rect.Max.X - HintReach);
        float x = Maths.Clamp(area.Center.X, -room, room);
        return area.Center.Y < 0
            ? new RectPositionData(Anchor.Bottom, new Vector2(x, area.Max.Y - screen.Rect.Y + HintDistance))
            : new RectPositionData(Anchor.Top, new Vector2(x, area.Y - screen.Rect.Max.Y - HintDistance));
    }

    /// <summary>Null while the target cannot be pressed, or a window lies over it.</summary>
    Selectable? ControlOf(IElement? target)
    {
        if (target?.RectTransform.Object is not { ActiveInHierarchy: true } place)
            return null;
        if (_UIWindowsService.GetActiveWindow() is { } window && !place.IsWithin(window.Object))
            return null;
        return place.Find<Selectable>(Scope.Descendants) is { IsInteractable: true } control ? control : null;
    }

    void Highlight(Cue cue, IElement target, Selectable control)
    {
        Highlighted = control;
        if (cue.Reading?.Invoke() is { } reading)
            _Highlighter.HighlightSoftly(reading, cue.ReadingMargins);
        _Highlighter.HighlightElement(target);
    }

    void UpdateHighlight(Cue cue, IElement target, Selectable control, float highlightedFor)
    {
        // A highlighted control is not clipped by its list, so the list must stay where the target is in view.
        control.Object.Find<ScrollView>(Scope.Ancestors)?.Reveal(target.RectTransform, atOnce: true);
        if (highlightedFor >= HintDelay && cue.Hint is { } hint && _AnnouncementService.CurrentHint != hint)
            _AnnouncementService.ShowHint(hint, cue.HintPlace ?? PlaceBeside(cue.Reading?.Invoke()?.RectTransform ?? target.RectTransform));

        var app = App.Current;
        if (highlightedFor >= ShowHandDelay && !app.Input.UsesGamepad)
            Hand.PointAt(control);
        else
            Hand.Hide();

        // A window handles its own key.
        control.Select();
        if (_InputService.Interface.WantsToGoOn && !_UIWindowsService.AnyWindow && control.IsReachable)
            control.OnSubmit();
    }

    void ClearHighlight()
    {
        Highlighted = null;
        Hand.Hide();
        _AnnouncementService.CloseHint();
        _Highlighter.ClearHighlights(hideFade: false);
    }
}
