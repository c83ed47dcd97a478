using Quill.UI.Windows;

namespace Zeph.UI.Windows;

/// <summary>A window that belongs to the screen on which it was opened, and closes when that gives way to another.</summary>
public abstract class ZephWindowBase<TResult, TSetupData> : WindowBase<TResult, TSetupData>
{
    /// <summary>Null while the game starts or loads.</summary>
    [Dependency] readonly UIPanelService? _PanelService;

    public bool IgnoreChangeUIPanel { get; set; }

    protected virtual bool CloseWhenSwitchUIPanel => true;

    public override void Show()
    {
        base.Show();
        if (_PanelService is not { } panels)
            return;
        var keys = panels.AddAllCallbacksToState(UIPanelService.CallbackType.Enter, OnSwitchPanel);
        UntilDisconnected(() => keys.ForEach(panels.RemoveCallbackToState));
    }

    void OnSwitchPanel(UIState state)
    {
        if (CloseWhenSwitchUIPanel && !IgnoreChangeUIPanel)
            CloseWindow();
    }
}

/// <summary>The game's presets for showing windows. None of them keeps the closed window.</summary>
public static class WindowsParameters
{
    public static WindowParameters Default => WindowParameters.Uncached;
    public static WindowParameters DefaultModal => WindowParameters.UncachedModal;
    public static WindowParameters LoadingWindow => new(Modal: true, Only: true);
    public static WindowParameters DefaultCritical => new(WindowParameters.HighPriority, Modal: true, Critical: true);
    public static WindowParameters OfferParameters => Default with { Priority = WindowParameters.NormalPriority + 1 };
    public static WindowParameters BattlePassWindowParameters =>
        Default with { Priority = WindowParameters.NormalPriority - 1, Only = true };
    public static WindowParameters BattlePassBuyPassWindowParameters => BattlePassWindowParameters;
}
