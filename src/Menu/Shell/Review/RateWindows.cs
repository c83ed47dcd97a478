/*
 * Defines the windows of the talk about a rating: the stars, the invitation to the store and the
 * thanks. Each only builds its controls and closes with a result; what follows from an answer is
 * decided by the caller that asked for the window. In the first, StarController holds the rating,
 * which both unlocks the send button and goes into the result.
 */
using Quill.Toolbox;
using Quill.UI.Windows;
using Zeph.Profile.Tutorials;
using Zeph.UI.Windows;

namespace Zeph.Shell.Review;

/// <summary>Asks for one to five stars.</summary>
[Window("RateWindow")]
public sealed class RateWindow : ZephWindowBase<RateWindow.ResultData, object?>
{
    const float HintDelay = 3;

    [Dependency] readonly GestureHintManager _GestureHintManager = null!;

    Routine? _Hand;

    public enum WindowResult { Submitted, Cancel }

    public StarController StarController { get; private set; } = null!;
    public Button RateButton { get; private set; } = null!;

    protected override Button EnterButton => RateButton;

    protected override void Build()
    {
        var window = this.Window("", close: CloseWindow);
        window.Title.Says("Window/Rate/Title");
        window.Body.Paragraph("", new TextStyle(18)).Says("Window/Rate/Text");
        StarController = new StarController(window.Body);
        // Closes as a cancel, but with the flag set, which tells it apart from plainly closing the
        // window.
        window.Footer.Button("", () => CloseWith(new(WindowResult.Cancel, NeverShowAgain: true)), ButtonKind.Quiet)
            .Says("Window/Rate/Never");
        RateButton = window.Footer.Button("", () => CloseWith(new(WindowResult.Submitted, StarController.CurrentRate)), ButtonKind.Primary)
            .Says("Window/Rate/Send");
        // Must be in place before InitializeWindow, whose SetRate(0) raises this event and so
        // locks the button until a star is chosen.
        StarController.OnChangeRate += () => RateButton.Interactable = StarController.CurrentRate > 0;
    }

    protected override void InitializeWindow(object? setupData)
    {
        // Set beforehand, so closing without either footer button counts as a cancel.
        Result = new ResultData(WindowResult.Cancel);
        // A cached window may still show the stars of its last use.
        StarController.SetRate(0);
    }

    /// <summary>Points at the stars only after a while, because they have no places before the first layout.</summary>
    protected override void OnEnabled() => _Hand = this.DelayedAction(HintDelay, PointAtTheStars);

    /// <summary>
    /// A window closed within the first three seconds must not bring up the hand afterwards.
    /// </summary>
    protected override void OnWindowClose() => this.StopFiberSafe(ref _Hand);

    /// <summary>
    /// Points at the last star, the highest rating. The hide condition asks first whether the
    /// window is alive, so nothing more is read from a destroyed one.
    /// </summary>
    void PointAtTheStars() => _GestureHintManager.ShowCleverGesture(
        Constants.Gestures.HandClickHint, delay: 0, StarController.Stars[^1].Transform.Position,
        hideCondition: () => !this.IsAlive() || WindowIsClosing || StarController.CurrentRate > 0);

    /// <summary>
    /// Sending four stars gives Submitted, 4, false; the "never" button gives Cancel, 0, true.
    /// </summary>
    public sealed record ResultData(WindowResult Result, int Rating = 0, bool NeverShowAgain = false);
}

/// <summary>Invites a player who gave five stars to say so in the store.</summary>
[Window("RateConfirmWindow")]
public sealed class RateConfirmWindow : ZephWindowBase<RateConfirmWindow.WindowResult, object?>
{
    Button _OkButton = null!;

    /// <summary>
    /// Cancel comes first and is therefore the default value, so only the Ok button can give
    /// consent.
    /// </summary>
    public enum WindowResult { Cancel, Ok }

    protected override Button EnterButton => _OkButton;

    protected override void Build()
    {
        var window = this.Window("", close: CloseWindow);
        window.Title.Says("Window/RateConfirm/Title");
        window.Body.Paragraph("", new TextStyle(18)).Says("Window/RateConfirm/Message/Android");
        _OkButton = window.Footer.Button("", () => CloseWith(WindowResult.Ok), ButtonKind.Primary).Says("Window/RateConfirm/Ok");
    }
}

/// <summary>
/// The bool result is not set here, as the only button just closes the window.
/// </summary>
[Window("RateThanksWindow")]
public sealed class RateThanksWindow : ZephWindowBase<bool, object?>
{
    Button _OkButton = null!;

    protected override Button EnterButton => _OkButton;

    protected override void Build()
    {
        var window = this.Window("");
        window.Title.Says("Window/RateThanks/Title");
        window.Body.Paragraph("", new TextStyle(18)).Says("Window/RateThanks/Text");
        _OkButton = window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }
}
