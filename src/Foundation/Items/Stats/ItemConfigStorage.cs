/*
 * Builds config records in memory from the item catalogue, the table files and the map list, then
 * answers lookups by path. Load() checks the catalogue, then sends the records of each source
 * through Add into _Folders. The lookups read only that dictionary, so they find nothing before
 * Load() has run. Load() adds without clearing, so it must run just once.
 */
using System.Diagnostics.CodeAnalysis;
using Quill.Configs;
using Quill.Services;
using Zeph.Items.Maps;
using Zeph.Items.Records;

namespace Zeph.Items.Stats;

/// <summary>
/// Provides the records under "Config/GameConfigs/{folder}/Configs/{id}". Records about an item are made from its file; all others are in a
/// <see cref="ConfigTable"/> named after their folder.
/// </summary>
public sealed class ItemConfigStorage : IConfigStorageStrategy, ILoadableService
{
    /// <summary>
    /// Keys are whole folder paths with the closing slash, such as
    /// "Config/GameConfigs/Bot/Configs/". Lists keep the order of adding and may hold the same id
    /// twice.
    /// </summary>
    readonly Dictionary<string, List<IConfig>> _Folders = [];

    public static string FolderPath(string folder) => $"{ConfigTable.Folder}/{folder}/Configs/";

    /// <exception cref="PlainException">A file is broken, or names something that does not exist or does not fit.</exception>
    public void Load()
    {
        var catalogue = ItemCatalogue.Shipped;
        // Checked before anything is added, so a faulty catalogue leaves no records behind. Three
        // faults give the first one's text and "(and 2 more)".
        if (new ItemCheck(catalogue).FindFaults() is [var first, ..] faults)
            throw new PlainException(faults.Count == 1 ? first : $"{first} (and {faults.Count - 1} more)");

        // Items go before tables: where both have the same id in a folder, TryLoad finds the
        // item's record, while LoadAll returns both.
        foreach (var item in catalogue.Items)
            AddItem(item);
        foreach (string path in catalogue.Files.List(ConfigTable.Folder))
        {
            // The table's file name becomes the folder name, so renaming the file moves its rows
            // to another path.
            foreach (var row in catalogue.Files.Read<ConfigTable>(path).Rows)
                Add(Path.GetFileName(path), row);
        }

        var maps = catalogue.Files.Read<BattleMapConfigsProvider>($"Config/{nameof(BattleMapConfigsProvider)}").BattleMapConfig;
        // Several maps can offer the same weather; Distinct keeps it to one record.
        foreach (string weather in maps.SelectMany(map => map.AvailableEnvironments).Distinct())
            Add("BattleEnvironment", new BattleEnvironmentConfig { Id = weather });
    }

    public IConfig? Load(string path)
    {
        if (!TryLoad(path, out var config))
            Log.Error("config is missing at path " + path);
        return config;
    }

    public bool TryLoad(string path, [NotNullWhen(true)] out IConfig? config)
    {
        // Splits after the last slash, which stays with the folder to match the keys. An id that
        // contains a slash can therefore not be found. Without any slash the folder is empty and
        // the lookup fails.
        int idStart = path.LastIndexOf('/') + 1;
        string id = path[idStart..];
        config = _Folders.GetValueOrDefault(path[..idStart])?.Find(record => record.Id == id);
        return config is not null;
    }

    /// <summary>
    /// Works with or without a closing slash, and gives an empty array for an unknown folder. The
    /// array is new, but the records in it are the stored ones.
    /// </summary>
    public IConfig[] LoadAll(string path) => [.. _Folders.GetValueOrDefault(path.TrimEnd('/') + "/") ?? []];

    public void Save(IConfig data, string path) => throw new NotSupportedException("Items are changed in their files.");

    public void Remove(string path) => throw new NotSupportedException("Items are changed in their files.");

    void AddItem(Item item)
    {
        var definition = item.Definition;
        if (item.MainItemId != item.Id)
            Link(item.Id, item.MainItemId);
        if (definition.ItemPreviewType != ItemSubtype.None)
            Add("ItemPreviewTypes", new ItemSubtypeConfigs { Id = item.Id, ItemPreviewType = definition.ItemPreviewType });
        if (definition.Fraction != FractionType.None)
            Add("ItemFractions", new ItemFractionConfig { Id = item.Id, Fraction = definition.Fraction });

        if (item is WeaponItem weapon)
            AddStats(item, StatItemType.Weapon, weapon.Stats);
        if (item is AbilityItem ability)
            AddStats(item, StatItemType.Ability, ability.Stats);
        if (item is PawnItem pawn)
        {
            AddStats(item, StatItemType.Pawn, pawn.Stats);
            // Stored under the main item's id, so the first tier to be added decides the bot type
            // for all.
            AddOnce("Bot", new BotConfig { Id = item.MainItemId, BotType = pawn.BotType });
        }

        if (item is ShipItem ship)
            AddShip(ship);
        if (item is UnitItem unit)
            AddUnit(unit);
    }

    void AddShip(ShipItem ship)
    {
        if (ship.Definition.Enabled)
            Add("AvailableBotShips", new AvailableBotShipsConfig { Id = ship.Id });
        // The index counts all slots, including those skipped below, so that the slot id matches
        // the place in Slots.
        foreach (var (index, slot) in ship.Slots.Index())
        {
            if (slot.LandingType != LandingType.None)
                Add("LandingSlots", new LandingSlotConfig { SlotId = ship.SlotId(index), LandingType = slot.LandingType });
        }

        // Needs ship.Model to be set already. A hull 20 units long is shown as 140, since
        // HullMetres multiplies by 7.
        AddFigure("Length", ShownUnits.HullMetres(ship.Model.Length));
        AddFigure("Beam", ShownUnits.HullMetres(ship.Model.Beam));
        if (ship.Diving is { } diving)
            AddFigure("DiveTime", diving.OxygenMax / diving.Rate);

        void AddFigure(string id, float value) =>
            Add("ItemInfoStats", new ItemInfoStatConfig { PawnId = ship.Id, InfoStatId = id, InfoStatValue = Maths.RoundToInt(value) });
    }

    void AddUnit(UnitItem unit)
    {
        // A landing vehicle gets two links, one for each launcher prefix, and an airplane or
        // helicopter one. Unlike in AddItem, a unit that is its own main item is linked too.
        foreach (var socket in SpawnUtils.LauncherSockets(unit.Stats.PawnType))
            Link(SpawnUtils.GetSpecifiedItemName(unit.Id, socket), SpawnUtils.GetSpecifiedItemName(unit.MainItemId, socket));
        // The buff's id is set in UnitItem.OnLoaded, which must have run before this.
        foreach (var buff in unit.Buffs)
            Add(nameof(StatItemType.SatelliteBuffs), buff);
        foreach (var (index, slot) in unit.Slots.Index())
        {
            Add("PawnWeaponSlots", new PawnWeaponSlotConfig
            {
                Id = unit.SlotId(index),
                PawnId = unit.Id,
                Index = index,
                EquipmentSlotType = slot.SlotType,
                SocketCount = slot.SocketCount,
                EquipItemModel = slot.Item,
                HiddenSlot = slot.Hidden,
            });
        }
    }

    void AddStats(Item item, StatItemType type, IConfig stats)
    {
        // The stats are stored for each tier, but their type only once, under the main item's id.
        Add(type.ToString(), stats);
        AddOnce("StatItemTypes", new StatItemTypeConfig { Id = item.MainItemId, StatItemType = type });
    }

    void Link(string id, string mainItemId) => Add("MainItemLink", new MainItemLinkConfig { Id = id, MainItemId = mainItemId });

    /// <summary>For data that all tiers of an item share.</summary>
    void AddOnce(string folder, IConfig record)
    {
        // TryLoad, because Load would log an error whenever the record is still missing, which is
        // the normal case here.
        if (!TryLoad(FolderPath(folder) + record.Id, out _))
            Add(folder, record);
    }

    void Add(string folder, IConfig record)
    {
        if (!_Folders.TryGetValue(FolderPath(folder), out var records))
            _Folders[FolderPath(folder)] = records = [];
        records.Add(record);
    }
}
