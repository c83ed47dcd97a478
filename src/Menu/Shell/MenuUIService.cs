using Zeph.UI;

namespace Zeph.Shell;

/// <summary>The menu's UI states and panels.</summary>
[NotBuilt]
public sealed class MenuUIService : UIPanelService
{
    public override IReadOnlyList<UIState> States => [];
}
