using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI;

/// <summary>A part of a screen that fades in and out as a whole. Its object stays active, and it is known by its class.</summary>
public abstract class UIPanel : ScreenWidget
{
    /// <summary>
    /// Visible only in the upper half of the range, so that a panel is gone before the next one in the same place appears.
    /// </summary>
    static readonly Curve _Opacity = Curve.Through((0.5f, 0), (1, 1));

    UIInterpolatorDriver Driver => field ??= Object.Get<UIInterpolatorDriver>()!;

    public bool IsShown { get; private set; }

    /// <summary>Whether many screens share the panel, like the header. Keys and gamepad then begin in the rest of the screen.</summary>
    public virtual bool IsFrame => false;

    /// <summary>An empty, hidden panel that fills the screen.</summary>
    public static T Build<T>(IElement root) where T : UIPanel, new() => (T)Build(root, typeof(T));

    /// <inheritdoc cref="Build{T}"/>
    public static UIPanel Build(IElement root, Type panel)
    {
        var box = root.Box(panel.Name).Stretch();
        box.Add(new Canvas());
        UIFade.AddTo(box, 2 * Motion.PanelOut);
        box.Object.Get<UICanvasGroupInterpolator>()!.RemapCurve = _Opacity;
        return box.Add((UIPanel)Activator.CreateInstance(panel)!);
    }

    /// <summary>Called when the service for the scene's screens has loaded.</summary>
    public virtual void Attach() => Connect();

    public virtual void SetActive(bool isActive, bool immediate = false)
    {
        IsShown = isActive;
        Driver.Steer(isActive, immediate);
        Object.Get<CanvasGroup>()?.BlocksPointer = isActive;
    }

    public void Setup(int sortingOrder) => Object.Get<Canvas>()?.Order = sortingOrder;
}

/// <summary>Placed on the root of a scene's interface, lists all panels below it.</summary>
public sealed class PanelSettings : Component, ISceneSetting
{
    public List<UIPanel> Panels { get; } = [];

    protected override void OnGather() => Object.FindAll(Panels, Scope.Descendants, inactiveToo: true);
}
