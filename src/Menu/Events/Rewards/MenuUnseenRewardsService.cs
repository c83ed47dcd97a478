using Quill.Services;
using Zeph.Shell;
using Zeph.UI.Windows;

namespace Zeph.Events;

/// <summary>When the port opens, first shows what was paid without a window, before the end of a season pays more.</summary>
public sealed class MenuUnseenRewardsService : ILoadableService
{
    [Dependency] readonly UnseenRewards _Unseen = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;

    public void Load()
    {
        var first = WindowsParameters.Default with { Priority = WindowsParameters.BattlePassWindowParameters.Priority - 1 };
        _UIWindowGatesService.RegisterWindowRequest(Gates.MenuLoadedGate, new UIWindowGateRequest(
            typeof(RewardWindow), _ => _Unseen.Any, first, SetupDataContainer: null, _ => _RewardWindowService.OnClosed()));
    }
}
