using Quill.Services;
using Zeph.Hud.Observing;
using Zeph.Hud.Results;
using Zeph.Localization;
using Zeph.Profile.Tutorials;

namespace Zeph.Hud;

/// <summary>Shows a new player the way from a sunk ship to the result, and from the result to the lesson that waits in port.</summary>
public sealed class SimpleBattlePromptsService : ILoadableService, IUnloadableService
{
    [Dependency] readonly Container _Container = null!;

    public ObserverPromptController ObserverPromptController { get; } = new();
    public ResultPromptController ResultPromptController { get; } = new();

    public void Load()
    {
        _Container.Inject(ObserverPromptController);
        ObserverPromptController.Load();
        _Container.Inject(ResultPromptController);
        ResultPromptController.Load();
    }

    public void Unload()
    {
        ObserverPromptController.Dispose();
        ResultPromptController.Dispose();
    }
}

public sealed class ObserverPromptController() : PromptController<ObserverUIState>(Constants.Gestures.HandClickHint, delay: 3)
{
    [Dependency] readonly ObserverPanelSettings _Panel = null!;

    protected override Button Target => _Panel.ViewResultButton;
}

public sealed class ResultPromptController() : PromptController<MatchEndUIState>(Constants.Gestures.HandClickHint, delay: 1.5f)
{
    [Dependency] readonly ResultPanelSettings _Panel = null!;

    protected override Button Target => _Panel.GoToMenuButton;

    /// <summary>When the next battle is offered, the player should go there, and the pointer would contradict the larger button.</summary>
    protected override bool IsInReach => base.IsInReach && !_Panel.NextBattleButton.Object.Active;
}
