using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Quill.UI.Tabs;

/// <summary>Something that a tab drives.</summary>
public abstract class TabSwitchView : Widget
{
    public TabGroup Owner { get; private set; } = null!;
    public string TabId { get; private set; } = "";
    public bool Selected { get; private set; }

    public void Initialize(TabGroup owner, string tabId)
    {
        Owner = owner;
        TabId = tabId;
        OnInitialize();
    }

    public void SetSelected(bool selected, bool immediate)
    {
        if (selected == Selected)
            return;
        Selected = selected;
        OnSelectionChanged(selected, immediate);
    }

    protected virtual void OnInitialize() { }

    protected virtual void OnSelectionChanged(bool selected, bool immediate) { }
}

/// <summary>Lets the button on its object select the tab.</summary>
public sealed class ButtonTabSwitcher : TabSwitchView
{
    protected override void OnInitialize() => Object.Get<Button>()!.Clicked += () => Owner.SetSelectedTab(TabId, immediate: false);
}

/// <summary>Holds a driver at 1 while the tab is selected.</summary>
public sealed class InterpolatorTabView : TabSwitchView
{
    public UIInterpolatorDriver? InterpolatorDriver { get; init; }

    protected override void OnInitialize() => InterpolatorDriver?.Steer(on: false, immediate: true);

    protected override void OnSelectionChanged(bool selected, bool immediate) => InterpolatorDriver?.Steer(selected, immediate);
}

/// <summary>A page that is there only while its tab is selected.</summary>
public sealed class PageTabView : TabSwitchView
{
    protected override void OnInitialize() => Object.Active = false;

    protected override void OnSelectionChanged(bool selected, bool immediate) => Object.Active = selected;
}
