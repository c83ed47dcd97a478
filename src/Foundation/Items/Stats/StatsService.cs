/*
 * Loads the item, battle, buff and display tables into memory and answers lookups from them. Load
 * has to run first; until then the tables are empty. Its four steps get records through Read from
 * the storage strategy of the base class, then index them by key with ToDictionary or ReadMap, or
 * collect them into lists with Group. Some lookups first turn an id into its main item id through
 * GetMainItemId, while others use it as given, so a caller must know which id a table is keyed by.
 * Lists and dictionaries found in the tables are handed out themselves, not as copies, so callers
 * must not change them.
 */
using System.Diagnostics.CodeAnalysis;
using Quill.Configs;
using Quill.Protocol;
using Quill.Services;
using Quill.Stats;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;

namespace Zeph.Items.Stats;

/// <summary>Provides the designers' data about an item, and builds stats controllers from its record.</summary>
public sealed class StatsService : StatsService<StatItemType, StatConfigDescriptorData>, ILoadableService
{
    Dictionary<string, StatItemType> _StatItemTypes = [];
    Dictionary<string, BotConfig> _BotConfigs = [];
    Dictionary<string, string> _MainItemIdMap = [];
    Dictionary<string, List<SatelliteBuffsConfig>> _SatelliteBuffs = [];
    Dictionary<string, PawnWeaponSlotConfig> _PawnWeaponSlotConfigs = [];
    Dictionary<string, List<PawnWeaponSlotConfig>> _PawnWeapons = [];
    Dictionary<string, List<ItemInfoStatConfig>> _ItemInfoStats = [];
    Dictionary<string, List<AbilityDisplayedStatConfig>> _AbilityDisplayedStats = [];
    Dictionary<string, FractionType> _FractionTypes = [];
    Dictionary<string, ItemSubtype> _ItemSubtypes = [];
    Dictionary<string, PawnSubtype> _PawnSubtypes = [];
    Dictionary<string, StatFormatterType> _StatFormatters = [];
    Dictionary<(InventoryItemSubtype, string), BuffStatConfig> _BuffStats = [];
    Dictionary<(InventoryItemSubtype, string, int), MergeableBuffStatConfig> _MergeableBuffStat = [];
    Dictionary<(InventoryItemSubtype, int), List<MergeableBuffStatConfig>> _MergeableBuffStats = [];
    Dictionary<string, List<ItemPeculiarityConfig>> _ItemPeculiarities = [];
    Dictionary<EquipmentSlotType, string> _DefaultSlotItems = [];
    Dictionary<string, Dictionary<string, int>> _WeaponButtonMappings = [];

    public Dictionary<string, BattleMapConfig> BattleMapConfigs { get; private set; } = [];
    public Dictionary<string, AvailableBotShipsConfig> AvailableBotShipConfigs { get; private set; } = [];
    public Dictionary<string, BattleEnvironmentConfig> BattleEnvironmentConfigs { get; private set; } = [];
    public IReadOnlyList<DisplayedStatConfig> DisplayStatConfigs { get; private set; } = [];

    /// <summary>
    /// Can run again without leftovers, as the steps assign new collections instead of adding to
    /// the old ones. No step reads a table of another, but an exception in one leaves the tables of
    /// the later steps as they were.
    /// </summary>
    public void Load()
    {
        LoadItems();
        LoadBattles();
        LoadBuffs();
        LoadDisplay();
    }

    /// <summary>The id that the tiers of an item share; the id itself for an item without tiers.</summary>
    public string GetMainItemId(string itemId) => _MainItemIdMap.GetValueOrDefault(itemId, itemId);

    /// <summary>
    /// The id is looked up as given, so pass it through GetMainItemId first if it may belong to a
    /// tier. On false, type is StatItemType.None.
    /// </summary>
    public bool TryGetStatItemType(string mainItemId, out StatItemType type) => _StatItemTypes.TryGetValue(mainItemId, out type);

    /// <summary>
    /// Throws a KeyNotFoundException when the main item has no bot record.
    /// </summary>
    public BotConfig GetBotConfig(string itemId) => _BotConfigs[GetMainItemId(itemId)];

    /// <summary>
    /// The slots are in the order of Index. A pawn without slots gets a new empty list, never null.
    /// </summary>
    public List<PawnWeaponSlotConfig> GetPawnWeaponSlots(string pawnId) => _PawnWeapons.GetValueOrDefault(pawnId) ?? [];

    public PawnWeaponSlotConfig GetPawnWeaponSlotConfig(string slotId) => _PawnWeaponSlotConfigs[slotId];

    public bool TryGetItemInfoStats(string itemId, [NotNullWhen(true)] out List<ItemInfoStatConfig>? stats) =>
        _ItemInfoStats.TryGetValue(GetMainItemId(itemId), out stats);

    public bool TryGetBuffStats(InventoryItemSubtype subtype, string statId, [NotNullWhen(true)] out BuffStatConfig? buff) =>
        _BuffStats.TryGetValue((subtype, statId), out buff);

    public bool TryGetMergableBuffStats(
        InventoryItemSubtype subtype, string statId, int mergeTier, [NotNullWhen(true)] out MergeableBuffStatConfig? buff) =>
        _MergeableBuffStat.TryGetValue((subtype, statId, mergeTier), out buff);

    /// <summary>
    /// Gives the rows of exactly this tier, without those of lower tiers, or null if there are
    /// none.
    /// </summary>
    public List<MergeableBuffStatConfig>? GetBuffedStatsByTier(InventoryItemSubtype subtype, int mergeTier) =>
        _MergeableBuffStats.GetValueOrDefault((subtype, mergeTier));

    public bool TryGetItemPeculiarities(string itemId, [NotNullWhen(true)] out List<ItemPeculiarityConfig>? peculiarities) =>
        _ItemPeculiarities.TryGetValue(itemId, out peculiarities);

    public bool TryGetDefaultSlotItem(EquipmentSlotType slotType, [NotNullWhen(true)] out string? itemId) =>
        _DefaultSlotItems.TryGetValue(slotType, out itemId);

    /// <summary>The button of each weapon of a pawn.</summary>
    public bool TryGetWeaponButtonMapping(string pawnId, [NotNullWhen(true)] out Dictionary<string, int>? buttons) =>
        _WeaponButtonMappings.TryGetValue(pawnId, out buttons);

    public List<SatelliteBuffsConfig>? GetSatelliteBuffsConfig(string satelliteTypeId) =>
        _SatelliteBuffs.GetValueOrDefault(satelliteTypeId);

    public List<AbilityDisplayedStatConfig>? GetAbilityDisplayedStats(string itemId) => _AbilityDisplayedStats.GetValueOrDefault(itemId);

    public bool TryGetItemSubtype(string itemId, out ItemSubtype subtype) => _ItemSubtypes.TryGetValue(itemId, out subtype);

    [UnusedByGame]
    public bool TryGetPawnSubtype(string itemId, out PawnSubtype subtype) => _PawnSubtypes.TryGetValue(itemId, out subtype);

    public bool TryGetStatFormatter(string statId, out StatFormatterType formatter) => _StatFormatters.TryGetValue(statId, out formatter);

    /// <summary>
    /// An item that isn't listed gives the default FractionType, with no sign that it was missing.
    /// </summary>
    public FractionType GetItemFractionType(string itemId) => _FractionTypes.GetValueOrDefault(itemId);

    void LoadItems()
    {
        // ToDictionary throws an ArgumentException on a repeated Id, so one duplicate row stops
        // the load.
        _StatItemTypes = Read<StatItemTypeConfig>("StatItemTypes").ToDictionary(row => row.Id, row => row.StatItemType);
        _MainItemIdMap = Read<MainItemLinkConfig>("MainItemLink").ToDictionary(row => row.Id, row => row.MainItemId);
        _ItemSubtypes = Read<ItemSubtypeConfigs>("ItemPreviewTypes").ToDictionary(row => row.Id, row => row.ItemPreviewType);
        _FractionTypes = Read<ItemFractionConfig>("ItemFractions").ToDictionary(row => row.Id, row => row.Fraction);
        _PawnSubtypes = Read<PawnConfig>("Pawn").ToDictionary(row => row.Id, row => row.PawnSubtype);
        _PawnWeaponSlotConfigs = Read<PawnWeaponSlotConfig>("PawnWeaponSlots").ToDictionary(row => row.Id);
        // Sorting must come before Group, because GroupBy keeps the order of its input within a
        // group: slots with Index 2, 0 and 1 end up as 0, 1, 2.
        _PawnWeapons = Group(_PawnWeaponSlotConfigs.Values.OrderBy(row => row.Index), row => row.PawnId);
        // A repeated slot type is accepted here: DistinctBy keeps its first row and drops the
        // later ones, so ToDictionary doesn't throw.
        _DefaultSlotItems = Read<DefaultSlotItemConfig>("DefaultSlotItems")
            .DistinctBy(row => row.SlotType)
            .ToDictionary(row => row.SlotType, row => row.DefaultWeapon);
    }

    void LoadBattles()
    {
        _BotConfigs = Read<BotConfig>("Bot").ToDictionary(row => row.Id);
        AvailableBotShipConfigs = Read<AvailableBotShipsConfig>("AvailableBotShips").ToDictionary(row => row.Id);
        BattleMapConfigs = ReadMap("BattleMap", (BattleMapConfig row) => row.MapId);
        BattleEnvironmentConfigs = Read<BattleEnvironmentConfig>("BattleEnvironment").ToDictionary(row => row.Id);
        // Keyed by pawn, then by Id. The same Id may occur under two pawns, but twice under one
        // pawn throws an ArgumentException.
        _WeaponButtonMappings = Read<WeaponButtonMappingConfig>("WeaponButtonMappings")
            .GroupBy(row => row.PawnId)
            .ToDictionary(pawn => pawn.Key, pawn => pawn.ToDictionary(row => row.Id, row => row.Index));
    }

    void LoadBuffs()
    {
        // Going through a dictionary makes a repeated BuffId throw; afterwards just its values are
        // used.
        var satelliteBuffs = Read<SatelliteBuffsConfig>("SatelliteBuffs").ToDictionary(row => row.BuffId);
        _SatelliteBuffs = Group(satelliteBuffs.Values, row => row.SatelliteTypeId);
        _BuffStats = ReadMap("BuffStats", (BuffStatConfig row) => (row.ItemSubtype, row.StatId));
        _MergeableBuffStat = ReadMap("MergeableBuffStat", (MergeableBuffStatConfig row) => (row.ItemSubtype, row.StatId, row.MergeTier));
        _MergeableBuffStats = Group(_MergeableBuffStat.Values, row => (row.ItemSubtype, row.MergeTier));
    }

    void LoadDisplay()
    {
        var order = ReadMap("InfoStatOrder", (InfoStatOrderConfig row) => row.InfoStatId);
        // The indexer throws a KeyNotFoundException for a stat without a row in InfoStatOrder, so
        // a new info stat needs a row there as well.
        _ItemInfoStats = Group(Read<ItemInfoStatConfig>("ItemInfoStats").OrderBy(row => order[row.InfoStatId].Index), row => row.PawnId);
        _AbilityDisplayedStats = Group(Read<AbilityDisplayedStatConfig>("AbilityDisplayedStat").OrderBy(row => row.Index), row => row.Id);
        DisplayStatConfigs = [.. Read<DisplayedStatConfig>("DisplayedStats").OrderBy(row => row.Index)];
        _StatFormatters = ReadMap("StatFormatters", (StatFormatterConfig row) => row.StatId)
            .ToDictionary(row => row.Key, row => row.Value.StatFormatter);
        _ItemPeculiarities = Group(Read<ItemPeculiarityConfig>("ItemPeculiarities"), row => row.ItemId);
    }

    /// <summary>
    /// Cast throws an InvalidCastException if the folder holds a record of another type than T.
    /// </summary>
    IEnumerable<T> Read<T>(string folder) where T : IConfig =>
        _ConfigStorageStrategy.LoadAll(ItemConfigStorage.FolderPath(folder)).Cast<T>();

    /// <summary>The rows of a table in which every key occurs once.</summary>
    Dictionary<TKey, T> ReadMap<TKey, T>(string table, Func<T, TKey> key) where TKey : notnull where T : IConfig
    {
        string file = ContentFiles.DisplayPath($"{ConfigTable.Folder}/{table}{ContentFiles.DataEnding}");
        Dictionary<TKey, T> map = [];
        foreach (var row in Read<T>(table))
        {
            // TryAdd returns false for a key that is already there, so the error can name the file
            // and the key, which the exception of ToDictionary would not do for the file.
            if (!map.TryAdd(key(row), row))
                throw new ContentException(file, $"there are two rows for {key(row)}");
        }

        return map;
    }

    /// <summary>
    /// A key without rows gets no entry, so a grouped table never holds an empty list.
    /// </summary>
    static Dictionary<TKey, List<T>> Group<TKey, T>(IEnumerable<T> rows, Func<T, TKey> key) where TKey : notnull =>
        rows.GroupBy(key).ToDictionary(group => group.Key, group => group.ToList());
}
