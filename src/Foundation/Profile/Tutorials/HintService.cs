using System.Collections;
using Quill.Services;
using Quill.Toolbox;
using Zeph.UI.Parts;

namespace Zeph.Profile.Tutorials;

/// <summary>Has one panel, and shows one hint at a time on it. A new hint replaces the current one.</summary>
public abstract class HintService<T> : ILoadableService, IUnloadableService where T : HintWidget
{
    SceneObject? _Canvas;
    Routine? _Update, _DelayHintShow;

    /// <summary>The name of the hint that is shown or about to be; null without one.</summary>
    public string? CurrentHint { get; private set; }

    /// <summary>Seconds between the end of one hint and the start of the next.</summary>
    public float ShowDelay { get; set; }
    public T TextHintWidget { get; private set; } = null!;

    protected abstract string PrefabPath { get; }

    public void Load()
    {
        _Canvas = Templates.Get(PrefabPath).Instantiate();
        TextHintWidget = _Canvas.FindAll<T>(Scope.Descendants, inactiveToo: true).Single();
    }

    public void Unload()
    {
        CancelDelayHint();
        _Update?.Stop();
        _Canvas.IfAlive()?.Destroy();
        _Canvas = null;
    }

    /// <param name="onShow">Called when all of its text is visible.</param>
    /// <param name="onHide">Called when it closes automatically, but not after <see cref="CloseHint"/>.</param>
    public void ShowHint(string name, RectPositionData? position = null, Action? onShow = null, Action? onHide = null)
    {
        CloseHint();
        CurrentHint = name;
        _Update = App.Current.Routines.Start(HintTask(TextHintConfig.Named(name), position, onShow, onHide));
    }

    [UnusedByGame]
    public void ShowHintWithDelay(string name, float delay, RectPositionData? position = null)
    {
        CancelDelayHint();
        _DelayHintShow = App.Current.Routines.Start(VantorUtils.DelayedActionTask(delay, () => ShowHint(name, position)));
    }

    public void CancelDelayHint() => _DelayHintShow?.Stop();

    /// <summary>Does nothing without a hint or after the service has been unloaded.</summary>
    public void CloseHint()
    {
        _Update?.Stop();
        CurrentHint = null;
        if (_Canvas.IsAlive())
            TextHintWidget.HideStatement();
    }

    /// <summary>What a fully typed hint waits for before it closes automatically.</summary>
    protected abstract Wait WaitBeforeClosing();

    IEnumerator HintTask(TextHintConfig hint, RectPositionData? position, Action? onShow, Action? onHide)
    {
        yield return Wait.Until(() => TextHintWidget.Hidden);
        yield return Wait.Seconds(ShowDelay);
        TextHintWidget.ShowHint(hint, position);
        yield return Wait.Until(() => TextHintWidget.Visible && TextHintWidget.PrintFinished);
        onShow?.Invoke();
        yield return WaitBeforeClosing();
        CurrentHint = null;
        TextHintWidget.HideStatement();
        yield return Wait.Until(() => TextHintWidget.Hidden);
        onHide?.Invoke();
    }
}

/// <summary>Hints about controls. Each stays until it is closed.</summary>
public sealed class TextHintService : HintService<TextHintWidget>
{
    protected override string PrefabPath => Tutorials.TextHintWidget.TemplatePath;

    protected override Wait WaitBeforeClosing() => Wait.Until(() => TextHintWidget.Hidden);
}

/// <summary>The announcements of the tutorials, which close automatically.</summary>
public sealed class AnnouncementService : HintService<AnnouncementWidget>
{
    public const float StaySeconds = 2.5f;

    /// <summary>False for a lesson whose sentences stay until the player has done what they ask.</summary>
    public bool ClosesByItself { get; set; } = true;

    protected override string PrefabPath => AnnouncementWidget.TemplatePath;

    protected override Wait WaitBeforeClosing() => ClosesByItself ? Wait.Seconds(StaySeconds) : Wait.Until(() => TextHintWidget.Hidden);
}
