/*
 * Joins the battle's services into plain records for the result screen: one for the local player
 * and one for each row of the team tables. The services know a player by different keys, so the
 * methods here translate between the player's id, the short id and the id of their first ship.
 * Nothing is stored, so each call reads the state of that moment.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using TamberLib;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Presentation;
using Zeph.Profile.Inventory;
using Zeph.UI;

namespace Zeph.Hud.Results;

/// <summary>Gathers what the result screen says of the players and their ships.</summary>
public sealed class BattleResultDataService
{
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly BattleRankService _BattleRankService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly CamouflageService _CamouflageService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    /// <summary>
    /// The local player must be among the configured players, or First throws. A player without
    /// ships gets ship id 0 from FirstOrDefault. The ship item comes from ShipOf and not from that
    /// id.
    /// </summary>
    public ResultPlayerData GetPlayerData()
    {
        string player = _PlayerIdsService.LocalPlayerId;
        uint shipId = _PlayerConfigs.Players.First(each => each.Id == player).Ships.FirstOrDefault();
        var ship = ShipOf(_PlayerIdsService.LocalShortPlayerId);
        return new ResultPlayerData(
            ship,
            _BattleRankService.GetPlayerShipRank(player),
            CamouflageService.GetCamouflage(_CamouflageService.GetShipCamouflage(shipId)),
            _ShipSlotsEquipmentService.FittedTo(ship.Id));
    }

    /// <summary>The local player's team, or everybody else.</summary>
    public List<ResultWidgetPlayerData> GetTeam(bool allies) =>
        [.. _PlayerConfigs.Players.Where(player => IsAlly(player) == allies).Select(GetWidgetData)];

    /// <summary>
    /// The index counts from 0 within the filtered team, not among all players, because Select runs
    /// after Where. It serves only to tell players without a nickname apart.
    /// </summary>
    ResultWidgetPlayerData GetWidgetData(BasePlayerInfo player, int index)
    {
        byte shortId = _PlayerIdsService.GetShortId(player.Id);
        var ship = ShipOf(shortId);
        uint shipId = player.Ships.FirstOrDefault();
        return new ResultWidgetPlayerData(
            Nickname: string.IsNullOrEmpty(player.Nickname) ? _Localization.Format("Game/Result/Nameless", index) : player.Nickname,
            Side: _TeamService.SideOf(shortId, _PlayerIdsService.LocalShortPlayerId),
            ShipName: HudKit.NameOfItem(ship.Id),
            Shape: ship.ClassIcon(),
            ItemRank: _BattleRankService.GetPlayerShipRank(player.Id),
            Hull: Maths.InverseLerp(0, _HealthService.GetMaxHealth(shipId), _HealthService.GetHealth(shipId)),
            Damage: (int)_DamageStatistics.GetPlayerTotalDamage(shortId),
            ShipKills: _DamageStatistics.GetKills(PawnType.Ship, shortId),
            AssistShipKills: _DamageStatistics.GetAssistKillPawns(PawnType.Ship, shortId),
            PawnKills: _DamageStatistics.GetPawnKills(shortId));
    }

    /// <summary>
    /// Compares the team in the player's configuration with the local player's team. GetTeam uses
    /// it for both tables, so each player falls into exactly one of them.
    /// </summary>
    bool IsAlly(BasePlayerInfo player) => player.Team == _TeamService.GetPlayerTeam(_PlayerIdsService.LocalShortPlayerId);

    /// <summary>
    /// Goes from the short id to the inventory definition of the player's ship, and by that
    /// definition's id to the item in the catalogue.
    /// </summary>
    ShipItem ShipOf(byte player) => ItemCatalogue.Shipped.Get<ShipItem>(_BattleRankService.GetPlayerShipInventoryDef(player).Id);
}
