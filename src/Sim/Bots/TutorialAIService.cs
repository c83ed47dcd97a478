using Quill.Protocol.Snapshots;
using Zeph.Signals;

namespace Zeph.Bots;

/// <summary>The bots of the first lesson, whose steps alone decide when they begin to think.</summary>
public sealed class TutorialAIService : AIService
{
    protected override ThicketPlayerAIController GetController() => new TutorialThicketPlayerAIController();

    protected override void OnStateChanged(StateChangedSignal change)
    {
        if (change.NewState is not GameState.InProgress)
            DisableAI();
    }
}
