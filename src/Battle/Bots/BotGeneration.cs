/*
 * Runs as a task that replaces the ship list of each bot in the match info with a single equipped
 * ship. Ships are drawn for the match's rank unless both debug flags are set, in which case they
 * come from the config by team and position.
 */
using Quill.Tasks;
using TamberLib.Remote.Matchmaking;
using Zeph.Contexts;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Bots;

/// <summary>
/// Gives each bot of a match one ship: any build of the match's rank, or the ship that <see cref="BotShipsConfig"/> fixes for it.
/// </summary>
public sealed class BotGeneration : AutoCompletedTask
{
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly BotShipsConfig _BotShipsConfig = null!;

    protected override void AutoCompletedRun()
    {
        // Both flags must be true; missing debug parameters count as false.
        bool areFixed = _GameStartParameters.DebugParameters is { DebugMode: true, DebugBots: true };
        foreach (var bot in _MatchmakerMatchInfo.Players.Where(player => player.IsBot))
            bot.Ships = [areFixed ? FixedShip(bot) : DrawnShip()];
    }

    EquippedShip DrawnShip()
    {
        var (ship, equipment) = _GenerateEquipService.GenerateBotShip(_MatchmakerMatchInfo.Rank);
        return new EquippedShip { ShipItemId = ship, Equipment = equipment };
    }

    EquippedShip FixedShip(MatchPlayerData bot)
    {
        var players = _MatchmakerMatchInfo.Players;
        // Counts the team mates listed before this bot, players included. With teams 0, 0, 1, 0
        // the last member has two before it, so it takes row 2, the third entry of Team0.
        int row = players.Take(players.IndexOf(bot)).Count(other => other.Team == bot.Team);
        // A bot in any other team copies the first ship of the first human player, so the match
        // must have one.
        string ship = bot.Team switch
        {
            0 => Listed(_BotShipsConfig.Team0),
            1 => Listed(_BotShipsConfig.Team1),
            _ => players.First(player => !player.IsBot).Ships[0].ShipItemId,
        };
        return new EquippedShip { ShipItemId = ship, Equipment = _GenerateEquipService.GenerateDefaultEquip(ship) };

        // A list that is too short stops the task with an error that counts the member from one,
        // unlike the row.
        string Listed(List<BotShipData> team) => team.ElementAtOrDefault(row)?.ShipName
            ?? throw new PlainException($"{_BotShipsConfig.AssetName} has no ship for member {row + 1} of team {bot.Team}.");
    }
}
