using Quill.Tasks;
using TamberLib.Matchmaking;
using VantorDI;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Bots;

/// <summary>Gives the bots of a match their ships.</summary>
public sealed class BotGeneration : AutoCompletedTask
{
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;

    protected override void AutoCompletedRun()
    {
        foreach (var bot in _MatchmakerMatchInfo.Players.Where(player => player.IsBot))
        {
            var (ship, equipment) = _GenerateEquipService.GenerateBotShip(_MatchmakerMatchInfo.Rank);
            bot.Ships = [new EquippedShip { ShipItemId = ship, Equipment = equipment }];
        }
    }
}
