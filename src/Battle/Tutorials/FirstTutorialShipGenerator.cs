using Quill.Tasks;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;

namespace Zeph.Tutorials;

/// <summary>Makes the match of the first lesson: the player and nine bots, who take turns at joining the two teams.</summary>
public sealed class FirstTutorialShipGenerator : AutoCompletedTask
{
    public const string PlayerOverrideTurret = "weapon_cannon_m_mark-45";
    public const string PlayerOverrideGuidedMissile = "weapon_missile_m_harpoon_tutorial";
    public const string BotOverrideGuidedMissile = "weapon_missile_m_harpoon";
    public const string BotOverrideAntiAirMissile = "weapon_aa_s_phalanx";

    const int Teams = 2, Participants = 10;

    static readonly Dictionary<EquipmentSlotType, string> _PlayerOverrides = new()
    {
        [EquipmentSlotType.Turret] = PlayerOverrideTurret,
        [EquipmentSlotType.GuidedMissile] = PlayerOverrideGuidedMissile,
    };

    static readonly Dictionary<EquipmentSlotType, string> _BotOverrides = new()
    {
        [EquipmentSlotType.GuidedMissile] = BotOverrideGuidedMissile,
        [EquipmentSlotType.AntiAir] = BotOverrideAntiAirMissile,
    };

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly BotShipsConfig _BotShipsConfig = null!;

    /// <summary>Odd numbers are enemies, even ones allies.</summary>
    public static string BotId(int number) => $"Bot_{number}_Id";

    protected override void AutoCompletedRun()
    {
        _MatchmakerMatchInfo.Map = nameof(Scenes.Tutorial);
        _MatchmakerMatchInfo.RoomName = "Tutorial_game";
        _MatchmakerMatchInfo.TeamsCount = Teams;
        _MatchmakerMatchInfo.LocalPlayerIsRoomCreator = true;
        _MatchmakerMatchInfo.AvailableEnvironment = ["weather_tutorial_pizzo_pernice"];
        _MatchmakerMatchInfo.Players = [.. Enumerable.Range(0, Participants).Select(Participant)];
    }

    MatchPlayerData Participant(int index)
    {
        bool isBot = index > 0;
        byte team = (byte)(index % Teams);
        string ship = (team == 0 ? _BotShipsConfig.Team0 : _BotShipsConfig.Team1)[index / Teams].ShipName;
        return new MatchPlayerData
        {
            Id = isBot ? BotId(index) : _AccountInfoService.PlayerId,
            Nickname = isBot ? "" : _AccountInfoService.Nickname,
            IsBot = isBot,
            Team = team,
            Ships = [new EquippedShip { ShipItemId = ship, Equipment = GenerateEquip(ship, isBot ? _BotOverrides : _PlayerOverrides) }],
        };
    }

    Equipment GenerateEquip(string shipItemId, Dictionary<EquipmentSlotType, string> overrides)
    {
        var equipment = _GenerateEquipService.GenerateDefaultEquip(shipItemId);
        foreach (var item in equipment.EquipmentItems)
        {
            if (overrides.TryGetValue(_ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict[item.SlotId].SlotType, out string? itemId))
                item.ItemData.ItemId = itemId;
        }

        return equipment;
    }
}
