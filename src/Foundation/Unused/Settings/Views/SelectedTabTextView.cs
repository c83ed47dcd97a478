using Quill.UI.Tabs;
using Vantor.Interface;

namespace Zeph.Settings.Views;

/// <summary>Shows the id of the selected tab, to check a scrolling form.</summary>
[UnusedByGame]
public sealed class SelectedTabTextView : Widget
{
    public required ScrollTabGroup ScrollTabGroup { get; init; }
    public required Text Text { get; init; }

    protected override void OnCreated() => ScrollTabGroup.OnTabChanged += OnTabChanged;

    protected override void OnDestroyed() => ScrollTabGroup.OnTabChanged -= OnTabChanged;

    void OnTabChanged(bool immediate) => Text.Literal = ScrollTabGroup.SelectedTabId ?? "";
}
