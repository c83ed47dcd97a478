using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI;

/// <summary>A part of a screen that fades in and out as a whole. Its object stays active, and it is known by its class.</summary>
public abstract class UIPanel : ScreenWidget
{
    UIInterpolatorDriver Driver => field ??= Object.Get<UIInterpolatorDriver>()!;

    public bool IsShown { get; private set; }

    /// <summary>An empty, hidden panel that fills the screen.</summary>
    public static T Build<T>(IElement root) where T : UIPanel, new()
    {
        var box = root.Box(typeof(T).Name).Stretch();
        box.Add(new Canvas());
        UIFade.AddTo(box, Motion.PanelIn);
        return box.Add(new T());
    }

    public void SetActive(bool isActive, bool immediate = false)
    {
        IsShown = isActive;
        Driver.SetTargetFraction(isActive ? 1 : 0);
        Object.Get<CanvasGroup>()?.BlocksPointer = isActive;
        if (immediate)
            Driver.SnapToTarget();
    }

    public void Setup(int sortingOrder) => Object.Get<Canvas>()?.Order = sortingOrder;
}

/// <summary>On the root of a scene's interface: all panels below it.</summary>
public sealed class PanelSettings : Component, ISceneSetting
{
    public List<UIPanel> Panels { get; } = [];

    protected override void OnGather() => Object.FindAll(Panels, Scope.Descendants, inactiveToo: true);
}
