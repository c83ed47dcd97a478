namespace Zeph.UI;

/// <summary>Owns the screens of a scene and switches between them.</summary>
[NotBuilt]
public class UIPanelService
{
    public void SwitchToState<TState>(bool needSaveHistory) where TState : UIState { }
}
