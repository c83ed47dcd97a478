using Quill.Net;
using Quill.Online.Matchmaking;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.Battles;
using TamberLib.Remote.Matchmaking;
using Zeph.Bundles;
using Zeph.Contexts;
using Zeph.Items.Maps;
using Zeph.Items.Stats;
using Zeph.Models.Land;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Weather;

namespace Zeph.Matchmaking;

/// <summary>Puts together what any matchmaker must know about the local player: their ship, their rank and the maps for both.</summary>
public sealed class MatchmakerDataToolService
{
    public const int TeamsCount = 2, PlayerInTeam = 5;

    /// <summary>The key of the last battle's map in the device's preferences.</summary>
    public const string LastMapKey = "LastMap";

    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;
    [Dependency] readonly MatchmakerConnectionSettings _MatchmakerConnectionSettings = null!;
    [Dependency] readonly BattleMapConfigsProvider _Maps = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly BattleHistoryModule _BattleHistoryModule = null!;

    /// <summary>Only games with the same version can fight the same battle.</summary>
    public static string Version => $"{Build.Version} {BattleVersion.Checksum:x8}";

    /// <summary>
    /// Identifies this game's version of a map and its weathers: a server may have updated them since the game was started.
    /// </summary>
    public static string HashOf(string map, IEnumerable<string> weathers) => BundleBuilder.HashOf(
        App.Current.Content, weathers.Select(weather => new EnvironmentSettingsData(weather).Path).Append($"{MapLayout.Folder}/{map}"));

    /// <summary>Null, with an error in the log, when there is no map to play on.</summary>
    public MatchmakerRequestImplementation? GenerateRequest(string userId, string nickname)
    {
        var ship = ChooseShip();
        int rank = (int)_RankService.GetRank(ship.ShipItemId, tryFromItem: _GameStartParameters.Ship is null);
        var maps = GetLocalPlayerAvailableEnvironment(HasLanding(ship.ShipItemId), rank);
        if (maps.Count == 0)
        {
            Log.Error("Dont have loaded maps");
            return null;
        }
        return new MatchmakerRequestImplementation
        {
            PlayerId = SeededRandom.Shared.NextGuid(),
            RegTime = Clock.Current.UtcNow,
            BotOnly = _MatchmakerConnectionSettings.ForceBotOnly || _GameStartParameters.GameWithBots,
            AllowImmediateSearch = _MatchmakerConnectionSettings.ForceImmediateSearch || _GameStartParameters.ImmediateSearch,
            Version = Version,
            GameModeIndex = _GameStartParameters.GameModeIndex,
            GameDifficulty = _GameStartParameters.GameDifficulty,
            TeamsCount = TeamsCount,
            PlayersInTeam = PlayerInTeam,
            MatchmakerPlayerData = new MatchmakerPlayerData
            {
                UserId = userId,
                Nickname = nickname,
                Ships = [ship],
                PreferredTeam = _GameStartParameters.PreferredTeam,
                Rank = rank,
                MaxRivalPlayer = GetMaxRivalPlayer(),
                AvailableMaps = maps,
                LastMap = App.Current.Preferences.GetString(LastMapKey),
            },
        };
    }

    /// <summary>A ship as it leaves the yard.</summary>
    public EquippedShip GenerateDefaultShip(string shipModelId) =>
        new() { ShipItemId = shipModelId, Equipment = _GenerateEquipService.GenerateDefaultEquip(shipModelId) };

    public bool HasLanding(string shipModelId) =>
        _ShipSlotsEquipmentService.GetPawnStateByModelId(shipModelId, tryGetState: false)
            .Any(state => state.Slot.SlotType == EquipmentSlotType.Landing);

    /// <summary>The maps of the rank, and for a ship with a landing party only those with beaches. A forced map is the only one.</summary>
    public List<AvailableMapData> GetLocalPlayerAvailableEnvironment(bool hasLanding, int rank)
    {
        if (_GameStartParameters.ForceScene)
            return [Offer(_GameStartParameters.Scene.ToString())];
        var maps = _Maps.BattleMapConfig.Where(map => (map.LandingAvailable || !hasLanding) && IsPlayedAt(map.BattleMapName, rank));
        return [.. maps.Select(map => map.BattleMapName).Where(_AssetBundleService.HasCurrentVersionCached).Select(Offer)];
    }

    /// <summary>Leaves out any weather that the server has only in a version for newer games, since its waves carry the hulls.</summary>
    AvailableMapData Offer(string name)
    {
        var weathers = _Maps.BattleMapConfig.FirstOrDefault(map => map.BattleMapName == name)?.AvailableEnvironments ?? [];
        HashSet<string> shared = [.. weathers.Where(weather => !_AssetBundleService.IsLeftOut(new EnvironmentSettingsData(weather).Path))];
        return new AvailableMapData { Name = name, AvailableEnvironments = shared, Hash = HashOf(name, shared) };
    }

    bool IsPlayedAt(string map, int rank) =>
        _StatsService.BattleMapConfigs.TryGetValue(map, out var ranks) && ranks.MinRank <= rank && rank <= ranks.MaxRank;

    EquippedShip ChooseShip()
    {
        if (_GameStartParameters.Ship is { } lent)
            return GenerateDefaultShip(lent);
        string owned = _ShipService.CurrentShipId ?? throw new PlainException("The player has no ship to go into battle with.");
        int mergeTier = _ItemMergeModule.GetTier(owned);
        return new EquippedShip
        {
            ShipItemId = _ShipService.CurrentShipTemplateId,
            MergeTier = mergeTier,
            Buffs = _GenerateEquipService.GetBuffs(owned, mergeTier),
            Equipment = _GenerateEquipService.GenerateInventoryEquip(owned, fillEmptySlots: true),
        };
    }

    int GetMaxRivalPlayer() => _GameStartParameters.DebugParameters switch
    {
        { DebugMode: false } => _BattleHistoryModule.GetMaxRivalPlayer(PlayerInTeam, _GameStartParameters.GameDifficulty),
        { MaxRivalPlayer: (true, var count) } => (int)count,
        _ => PlayerInTeam,
    };
}
