using Quill.Protocol;

namespace Zeph.Bots;

/// <summary>On the test range bots are only targets, and of the player's units only those launched from the ship have an AI.</summary>
public sealed class TestDriveAIControlService : AIControlService
{
    protected override bool PlaysBots => false;

    public override bool HasEnableIdleAI(uint gameId) => PlayerIdsService.IsLocal(gameId.GetShortPlayerId()) && !PawnService.IsShip(gameId);
}
