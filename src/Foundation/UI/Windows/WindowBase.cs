using System.Collections;
using Quill.Toolbox;
using Vantor.Interface;
using VantorDI;
using Zeph.Devices;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Quill.UI.Windows;

/// <summary>
/// What all windows share: a shade that keeps the pointer from the screen below, the fade, and the ways to close. A window builds
/// its parts once in <see cref="Build"/> and fills them at each opening; <c>DialogWindow</c> is the model.
/// </summary>
public abstract class WindowBase : ScreenWidget
{
    public const string Folder = "Prefabs/UI/Windows";

    const float FadePerSecond = 15, LongestFadeStep = 0.1f, FadeTolerance = 0.001f;

    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly InputService? _InputService;

    bool _WasInFront;
    PopUpBackgroundAnim _Blur = null!;
    Routine? _Fade;

    public string Id { get; set; } = "";
    public bool BackgroundButtonSupported { get; set; }
    public bool WindowIsClosing { get; private set; }
    public CanvasGroup CanvasGroup { get; private set; } = null!;
    public abstract object? RawResult { get; }

    /// <summary>Seconds after opening in which a click beside the window is taken for the second half of a double click.</summary>
    protected virtual float BackgroundClickCooldown => 0.5f;

    /// <summary>In real time, as the fade is: a window also works while the game stands still.</summary>
    protected double OpenTime { get; private set; }

    /// <summary>Whether keys are meant for it: not while it is covered, nor in the frame of the key that opened it.</summary>
    protected bool IsInFront => _UIWindowsService?.GetActiveWindow() == this && App.Clock.RealTime > OpenTime;

    /// <summary>What Enter presses. While keys lead the focus, it presses the button that wears the ring instead.</summary>
    protected virtual Button? EnterButton => null;

    public abstract void Initialize(object? rawSetupData);

    /// <summary>Readies a closed window for use again.</summary>
    public virtual void Reset() => SetAlpha(0);

    public virtual void Show()
    {
        OpenTime = App.Clock.RealTime;
        WindowIsClosing = false;
        PlayShowAnimation();
    }

    public void Hide(Action? onComplete)
    {
        WindowIsClosing = true;

        // What it shows stays as it is while it fades.
        foreach (var widget in Object.FindAll<ScreenWidget>(Scope.Descendants, inactiveToo: true))
            widget.Disconnect();
        OnWindowClose();
        PlayHideAnimation(() =>
        {
            OnFadedOut();
            onComplete?.Invoke();
        });
    }

    /// <summary>Asks the service to close it with its present result.</summary>
    public void CloseWindow()
    {
        if (WindowIsClosing)
            return;
        WindowIsClosing = true;
        _UIWindowsService.CloseWindow(Id);
    }

    /// <summary>Makes its children. Dependencies are not filled yet.</summary>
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

    /// <summary>The place to give back what is lent to the window: until then the player still sees it.</summary>
    protected virtual void OnFadedOut() { }

    // The key that closed the window above is not meant for this one.
    protected override void OnLateFrame()
    {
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
            float share = Maths.Clamp01(Math.Min(FrameSeconds, LongestFadeStep) * FadePerSecond);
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

    void SetAlpha(float alpha) => CanvasGroup.Alpha = _Blur.CurrentAlpha = alpha;
}

/// <summary>A window that is opened with a setup and closes with a result.</summary>
public abstract class WindowBase<TResult, TSetupData> : WindowBase
{
    bool _Initialized;

    /// <summary>Set it before closing. A window that is closed in any other way reports the default.</summary>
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

    /// <summary>Runs at each opening, with the dependencies filled. Closing disconnects the widgets within, so they are connected here.</summary>
    protected virtual void InitializeWindow(TSetupData setupData) { }

    protected void CloseWith(TResult result)
    {
        Result = result;
        CloseWindow();
    }
}
