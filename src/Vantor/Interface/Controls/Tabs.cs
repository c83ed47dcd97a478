namespace Vantor.Interface;

/// <summary>Toggles that each show a page and hide the others.</summary>
public class Tabs : ToggleGroup
{
    readonly Dictionary<Toggle, SceneObject> _Pages = [];

    /// <summary>Ties a page to the tab of that index.</summary>
    public T Page<T>(int index, T page) where T : IElement
    {
        var tab = Toggles[index];
        _Pages[tab] = page.RectTransform.Object;
        _Pages[tab].Active = tab.IsOn;
        return page;
    }

    internal override void Follow(Toggle? chosen, bool notify)
    {
        base.Follow(chosen, notify);
        foreach (var (tab, page) in _Pages)
            page.Active = tab == chosen;
    }
}
