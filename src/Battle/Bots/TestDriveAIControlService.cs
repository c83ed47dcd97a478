using Quill.Protocol;

namespace Zeph.Bots;

/// <summary>On the test range bots are targets, and only what the player's ship launches has a mind of its own.</summary>
public sealed class TestDriveAIControlService : AIControlService
{
    protected override bool PlaysBots => false;

    public override bool HasEnableIdleAI(uint gameId) => PlayerIdsService.IsLocal(gameId.GetShortPlayerId()) && !PawnService.IsShip(gameId);
}
