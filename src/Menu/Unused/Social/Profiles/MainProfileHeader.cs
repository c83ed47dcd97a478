using Quill.UI.Tabs;

namespace Zeph.Social.Profiles;

/// <summary>The title of a profile with tabs, which is the same over all of them.</summary>
[UnusedByGame]
public sealed class MainProfileHeader : TabGroupHeader
{
    protected override string PathToGroup => Constants.MenuStringKeys.MainProfileKey;

    protected override string GetHeaderText(string? tabId) => Localization.Get(PathToGroup);
}
