using System.Collections;
using Quill.Toolbox;
using Vantor.Interface;
using Zeph.Devices;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Quill.UI.Windows;

/// <summary>
/// The base of all windows, with a shade that blocks the pointer for the screen below, the fade, and the ways to close. A window builds its
/// parts once in <see cref="Build"/> and fills them at each opening; <c>DialogWindow</c> is a good example.
/// </summary>
public abstract class WindowBase : ScreenWidget
{
    public const string Folder = "Prefabs/UI/Windows";

    const float FadePerSecond = 15, MaxFadeStep = 0.1f, FadeTolerance = 0.001f;

    /// <summary>For this many seconds, a key or click may still have been meant for what the player was doing before.</summary>
    const double UnaskedPause = 1.5;

    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly InputService? _InputService;

    bool _WasInFront;
    PopUpBackgroundAnim _Blur = null!;
    Routine? _Fade;

    public string Id { get; set; } = "";
    public bool BackgroundButtonSupported { get; set; }
    public bool OpensUnasked { get; set; }

    /// <summary>Whether the window's controls respond.</summary>
    public bool IsUsable => CanvasGroup.Interactable;
    public bool WindowIsClosing { get; private set; }
    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public abstract object? RawResult { get; }

    /// <summary>For this many seconds after opening, a click outside the window counts as the second half of a double click.</summary>
    protected virtual float BackgroundClickCooldown => 0.5f;

    /// <summary>In real time, like the fade, because a window also works while the game is paused.</summary>
    protected double OpenTime { get; private set; }

    /// <summary>Whether keys are meant for it: not while it is covered, nor in the frame of the key that opened it.</summary>
    protected bool IsInFront => _UIWindowsService?.GetActiveWindow() == this && App.Clock.RealTime > OpenTime;

    /// <summary>
    /// The button that Enter presses. If the player navigates with the keys, Enter presses the button with the focus ring instead.
    /// </summary>
    protected virtual Button? EnterButton => null;

    public abstract void Initialize(object? rawSetupData);

    /// <summary>Prepares a closed window for reuse.</summary>
    public virtual void Reset() => SetAlpha(0);

    public virtual void Show()
    {
        OpenTime = App.Clock.RealTime;
        WindowIsClosing = false;
        CanvasGroup.Interactable = !OpensUnasked;
        PlayShowAnimation();
    }

    public void Hide(Action? onComplete)
    {
        WindowIsClosing = true;

        // The content of the window does not change while it fades.
        foreach (var widget in Object.FindAll<ScreenWidget>(Scope.Descendants, inactiveToo: true))
            widget.Disconnect();
        OnWindowClose();
        PlayHideAnimation(() =>
        {
            OnFadedOut();
            onComplete?.Invoke();
        });
    }

    /// <summary>Asks the service to close the window with its current result.</summary>
    public void CloseWindow()
    {
        if (WindowIsClosing)
            return;
        WindowIsClosing = true;
        _UIWindowsService.CloseWindow(Id);
    }

    /// <summary>Creates the window's children. Dependencies are not injected yet.</summary>
    protected abstract void Build();

    protected virtual void PlayShowAnimation()
    {
        SetAlpha(0);
        CanvasGroup.BlocksPointer = true;
        this.StartFiberSafe(DefaultAlphaAnimation(null, 1), ref _Fade);
    }

    protected virtual void PlayHideAnimation(Action? onComplete)
    {
        CanvasGroup.BlocksPointer = false;
        if (Object.ActiveInHierarchy)
            this.StartFiberSafe(DefaultAlphaAnimation(onComplete, 0), ref _Fade);
        else
            onComplete?.Invoke();
    }

    protected virtual void OnWindowClose() { }

    /// <summary>Override this to return anything borrowed by the window, since the player can see it until then.</summary>
    protected virtual void OnFadedOut() { }

    /// <summary>
    /// Ends the pause of a window that has opened unasked, and lets Enter press its button. The key press that has just closed another
    /// window over this one does not count.
    /// </summary>
    protected override void OnLateFrame()
    {
        if (!CanvasGroup.Interactable && App.Clock.RealTime >= OpenTime + UnaskedPause)
        {
            // A press that began during the pause must not become a click when the player lets go.
            Layer.Pointers.Release(Object);
            CanvasGroup.Interactable = true;
        }

        if (_WasInFront && IsInFront && _InputService?.Interface.Confirm.WasPressed == true && !Layer.Focus.IsShown)
            EnterButton?.Click();
        _WasInFront = IsInFront;
    }

    protected virtual void OnBackgroundClick()
    {
        if (BackgroundButtonSupported && App.Clock.RealTime - OpenTime >= BackgroundClickCooldown)
            CloseWindow();
    }

    protected IEnumerator DefaultAlphaAnimation(Action? onComplete, float targetValue)
    {
        while (MathF.Abs(CanvasGroup.Alpha - targetValue) > FadeTolerance)
        {
            yield return Wait.NextFrame;
            float share = Maths.Clamp01(Math.Min(FrameSeconds, MaxFadeStep) * FadePerSecond);
            SetAlpha(float.Lerp(CanvasGroup.Alpha, targetValue, share));
        }

        SetAlpha(targetValue);
        onComplete?.Invoke();
    }

    [TemplateFamily(Folder)]
    static IEnumerable<Template> All() =>
        GameTypes.MarkedWith<WindowAttribute>().Select(each => new Template($"{Folder}/{each.Mark.Name}", () => Create(each.Type)));

    static SceneObject Create(Type type)
    {
        var root = Ui.Root(type.Name).Stretch();
        var window = root.Add((WindowBase)Activator.CreateInstance(type)!);
        window.CanvasGroup = root.Add(new CanvasGroup { Alpha = 0 });
        window._Blur = root.Add(new PopUpBackgroundAnim());
        root.Shade().Add(new Button { Navigable = false }).Clicked += window.OnBackgroundClick;
        window.Build();
        return root.Object;
    }

    void SetAlpha(float alpha)
    {
        CanvasGroup.Alpha = alpha;
        _Blur.CurrentAlpha = alpha;
    }
}

/// <summary>A window that is opened with a setup and closes with a result.</summary>
public abstract class WindowBase<TResult, TSetupData> : WindowBase
{
    bool _Initialized;

    /// <summary>Set the result before closing. A window that is closed in any other way reports the default.</summary>
    public TResult? Result { get; protected set; }
    public sealed override object? RawResult => Result;

    public sealed override void Initialize(object? rawSetupData)
    {
        if (_Initialized)
            return;
        _Initialized = true;
        InitializeWindow((TSetupData)rawSetupData!);
    }

    public override void Reset()
    {
        base.Reset();
        Result = default;
        _Initialized = false;
    }

    /// <summary>
    /// Called at each opening, after the dependencies have been injected. Closing disconnects the widgets in the window, so connect them
    /// here.
    /// </summary>
    protected virtual void InitializeWindow(TSetupData setupData) { }

    protected void CloseWith(TResult result)
    {
        Result = result;
        CloseWindow();
    }
}
