using Vantor.Interface;

namespace Quill.UI.Tabs;

/// <summary>Tabs known by their ids, of which at most one is selected.</summary>
public class TabGroup : Widget
{
    readonly List<TabSwitch> _Switches = [];

    /// <summary>Raised after every change of the selected tab. Passes whether to show the change without animation.</summary>
    public event Action<bool>? OnTabChanged;

    /// <summary>Selected before the first frame, unless code has chosen by then.</summary>
    public string? DefaultTabId { get; set; }

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<TabSwitch> Switches => _Switches;

    public string? SelectedTabId { get; private set; }

    public TabSwitch this[string? id] => Find(id) ?? throw new KeyNotFoundException($"{this} has no tab \"{id}\".");

    public TabSwitch? Find(string? id) => _Switches.Find(tab => tab.Id == id);

    [UnusedByGame]
    public TabSwitch GetSelectedTab() => this[SelectedTabId];

    /// <summary>Makes an element the switch of a new tab.</summary>
    public TabSwitch AddSwitch(IElement element, string id)
    {
        if (Find(id) is not null)
            throw new ArgumentException($"{this} has the tab \"{id}\" already.", nameof(id));
        _Switches.Add(element.Add(new TabSwitch { Id = id, Owner = this }));
        return _Switches[^1];
    }

    /// <summary>An unknown id clears the selection.</summary>
    public virtual void SetSelectedTab(string? tabId, bool immediate) => MarkTabSelected(tabId, immediate);

    /// <summary>Moves the selection by this many visible tabs, and stops at the ends.</summary>
    public virtual void Step(int places)
    {
        if (places == 0)
            return;
        var shown = _Switches.FindAll(tab => tab.Object.Active);
        int place = Math.Clamp(shown.FindIndex(tab => tab.Selected) + places, 0, shown.Count - 1);
        SetSelectedTab(shown[place].Id, immediate: false);
    }

    /// <summary>Changes only the selection, without the additional effects of derived groups.</summary>
    public void MarkTabSelected(string? tabId, bool immediate)
    {
        if (tabId == SelectedTabId)
            return;
        SelectedTabId = tabId;
        foreach (var tab in _Switches)
            tab.SetSelected(tab.Id == SelectedTabId, immediate);
        OnTabChanged.RaiseEach(immediate);
    }

    protected override void OnFirstFrame()
    {
        if (SelectedTabId is null)
            SetSelectedTab(DefaultTabId, immediate: true);
    }
}

/// <summary>One tab of a group: it tells its views whether it is selected.</summary>
public sealed class TabSwitch : Widget
{
    readonly List<TabSwitchView> _Views = [];

    public required string Id { get; init; }
    public required TabGroup Owner { get; init; }
    public bool Selected { get; private set; }
    public IReadOnlyList<TabSwitchView> TabSwitchViews => _Views;

    /// <summary>Puts a view on an element, anywhere on the screen, and drives it from now on.</summary>
    public T AddView<T>(IElement element, T view) where T : TabSwitchView
    {
        _Views.Add(element.Add(view));
        view.Initialize(Owner, Id);
        view.SetSelected(Selected, immediate: true);
        return view;
    }

    public void SetSelected(bool selected, bool immediate)
    {
        Selected = selected;
        foreach (var view in _Views)
            view.SetSelected(selected, immediate);
    }
}
