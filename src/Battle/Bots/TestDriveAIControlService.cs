using Quill.Protocol;

namespace Zeph.Bots;

/// <summary>On the test range bots are only targets, and only the player's ship and units have an AI.</summary>
public sealed class TestDriveAIControlService : AIControlService
{
    protected override bool PlaysBots => false;

    public override bool HasEnableIdleAI(uint gameId) => PlayerIdsService.IsLocal(gameId.GetShortPlayerId());
}
