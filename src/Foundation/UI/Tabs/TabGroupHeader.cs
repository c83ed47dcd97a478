/*
 * Keeps a header text in step with a tab group and the language. A locale change and a tab change
 * both end in UpdateLocalization, which writes the title that the subclass returns for the
 * selected tab. The subscriptions last from OnCreated to OnDestroyed.
 */
using Quill.Localization;
using TamberLib;
using Vantor.Interface;

namespace Quill.UI.Tabs;

/// <summary>A title that depends on the selected tab and the language.</summary>
public abstract class TabGroupHeader : Widget
{
    public required Text HeaderText { get; init; }
    public required TabGroup TabGroup { get; init; }

    protected ILocalization Localization => LocalizationService.Of(App);

    /// <summary>The key of the whole group's name.</summary>
    protected abstract string PathToGroup { get; }

    public void UpdateLocalization() => HeaderText.Value = GetHeaderText(TabGroup.SelectedTabId);

    protected abstract string GetHeaderText(string? tabId);

    protected override void OnCreated()
    {
        Localization.OnChangeLocale += UpdateLocalization;
        TabGroup.OnTabChanged += UpdateHeader;
        // Without a selected tab the text stays as it is until one of the two events comes.
        if (TabGroup.SelectedTabId is not null)
            UpdateLocalization();
    }

    protected override void OnDestroyed()
    {
        Localization.OnChangeLocale -= UpdateLocalization;
        TabGroup.OnTabChanged -= UpdateHeader;
    }

    void UpdateHeader(bool immediate) => UpdateLocalization();
}
