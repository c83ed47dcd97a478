namespace Zeph.Bots;

/// <summary>In the first lesson a pawn has its lesson's tree or none.</summary>
public sealed class TutorialAIControlService : AIControlService
{
    public override bool HasEnableIdleAI(uint gameId) => false;
}
