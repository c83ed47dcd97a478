/*
 * Fills the pane for one item, one item compared with another, or an empty slot. Each Setup method
 * first calls Init, which connects the services and builds the elements once. The item variants
 * then gather a StatsData and pass it to Refresh, which stores it in _Shown beside ModelId before
 * it fills the header and the blocks; the empty slot clears both and calls RefreshBlocks itself.
 * The block methods read these two fields, so they must be set first. Presses leave through the
 * stored upgrade action or the MergeRequested event.
 */
using Quill.Toolbox;
using TamberLib;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Remote.Backend;
using Zeph.Events.Daily;
using Zeph.Events.Holidays;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.MenuStringKeys;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Cards.Info;

/// <summary>
/// The pane with all details of one item, alone or compared with another. It only reads the player's state; its buttons call the screen.
/// </summary>
public sealed partial class ItemInfoWidget : ScreenWidget
{
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly UpgradeItemsService _UpgradeItemsService = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly DailyShipBattleRewardService? _DailyBonus;

    readonly DefaultShowStrategy _Names = new();
    readonly StatBlocks _StatBlocks = new();
    readonly AbilityBlock _AbilityBlock = new();
    /// <summary>
    /// The data on screen. Button handlers read it when pressed, so they act on the item that was
    /// set up last.
    /// </summary>
    StatsData _Shown;
    /// <summary>
    /// Guards the public row lists, whose fields are null until Build has run.
    /// </summary>
    bool _Initialized;

    /// <summary>The player wants to merge the owned item with this id.</summary>
    public event Action<string>? MergeRequested;

    public required ItemInfoWidgetShowConfig ShowConfig { get; init; }

    /// <summary>Null while the widget shows an empty slot or nothing.</summary>
    public string? ModelId { get; private set; }

    public IEnumerable<StatRow> StatRows => _Initialized ? _StatViews.Views.Select(view => view.Row!) : [];

    public IEnumerable<ItemAbilityInfo> AbilityRows => _Initialized ? _AbilityViews.Views.Select(view => view.Info!) : [];

    public ItemStatUpgradeView? GetStatUpgradeView(string statId) =>
        _Initialized ? _UpgradeViews.Views.FirstOrDefault(view => view.StatId == statId) : null;

    /// <summary>Shows an owned item.</summary>
    /// <param name="upgradeAction">Gets the id of the stat whose button was pressed.</param>
    /// <param name="additionalItemId">The owned item to compare with, whose values are shown as the present ones.</param>
    /// <param name="byChangeSlot">The item is a candidate for a slot: a unit is then not compared with its own next level.</param>
    public void SetupByItemId(
        string itemId, Action<string>? upgradeAction = null, string? additionalItemId = null, string? additionalItemModelId = null,
        bool byChangeSlot = false)
    {
        Init();
        // The second argument holds the main values, the third those to compare with.
        var data = new StatsData(
            itemId, _StatBlocks.GetStats(itemId, null), _StatBlocks.GetStats(additionalItemId, additionalItemModelId), upgradeAction);
        if (!byChangeSlot)
            data = _StatBlocks.WithNextLevel(data);
        // The caller knows only the item id, so the model comes from the stats that were looked up
        // for it.
        Refresh(data.MainStats.ModelId!, _InventoryService.GetItemCount(itemId), data, byChangeSlot);
    }

    /// <summary>Shows an owned item, with the values of the merge's result as the new ones.</summary>
    public void SetupByItemIdForMerge(string itemId, string resultModelId)
    {
        Init();
        // The roles are swapped here: the merge result supplies the main values and the owned item
        // the additional ones, while MainItemId remains the owned item. Therefore the next line
        // takes the header's model from AdditionalStats, and RefreshTierUpgradeBlock finds the new
        // tier in MainStats.
        var data = new StatsData(itemId, _StatBlocks.GetStats(null, resultModelId), _StatBlocks.GetStats(itemId, null), null);
        Refresh(data.AdditionalStats.ModelId!, _InventoryService.GetItemCount(itemId), data, byChangeSlot: true);
    }

    /// <summary>Shows an item by its template, owned or not.</summary>
    public void SetupByModel(
        string itemModelId, int count = 1, string? additionalItemId = null, string? additionalItemModelId = null, bool byChangeSlot = false)
    {
        Init();
        var compared = _StatBlocks.GetStats(additionalItemId, additionalItemModelId);
        // The main item id is null even if the player owns such an item. The blocks tied to an
        // owned item, namely upgrade points, tier and merge, therefore stay hidden, and the
        // upgrade count is 0.
        Refresh(itemModelId, count, new StatsData(null, _StatBlocks.GetStats(null, itemModelId), compared, null), byChangeSlot);
    }

    public void SetupBySlotType(EquipmentSlotType slotType)
    {
        Init();
        ModelId = null;
        _Shown = default;
        _ScrollRect.Offset = Vector2.Zero;
        // For(None) leaves only the header switched on, so no block reads the ModelId that was
        // just set to null.
        RefreshBlocks(ShowConfig.For(InventoryItemType.None), count: 0, byChangeSlot: false);
        // The default item of an empty slot may have its own name and description.
        string standard = GetDefaultItemForSlotKey(slotType);
        string descriptionKey = GetItemHistoryDescriptionKey(standard);
        // This one check decides both texts: without a description, the name also falls back to
        // the general text for an empty slot.
        bool isDescribed = _Localization.Has(descriptionKey);
        string name = _Localization.Get(isDescribed ? GetItemNameKey(standard) : "Menu/ItemInfo/EmptySlot");
        string? type = slotType == EquipmentSlotType.None ? null : _Localization.Get(GetSlotNameKey(slotType));
        _ItemTypeInfoView.Setup(null, name, itemRank: 0, type, upgradeCount: 0);
        _ItemTypeInfoView.ShowKind(Rarity.None, GameIcons.Of(slotType));
        // Must follow RefreshBlocks, which has just hidden the description and emptied its text.
        _Description.Shown(isDescribed);
        _DescriptionText.Value = isDescribed ? _Localization.Get(descriptionKey) : "";
    }

    /// <summary>Stops the blinking of the next upgrades until the pane is set up again.</summary>
    public void StopBlinking() => _BlinkingHandler.Stop();

    /// <summary>
    /// The level goes through the same callback as the stat rows, told apart by its reserved stat
    /// id. Nothing happens if the pane was set up without an action.
    /// </summary>
    public void UpgradeLevelAction() => _Shown.UpgradeAction?.Invoke(ItemMergeModule.LevelStatId);

    public void MergeAction()
    {
        // There is no owned item behind a template or an empty slot, so nothing is requested for
        // them.
        if (_Shown.MainItemId is { } itemId)
            MergeRequested?.Invoke(itemId);
    }

    /// <summary>
    /// Works by exclusion: a slot type added to the enum counts as a weapon until it is listed
    /// here.
    /// </summary>
    static bool IsWeaponSlot(EquipmentSlotType type) =>
        type is not (EquipmentSlotType.Ability or EquipmentSlotType.Consumable or EquipmentSlotType.Camouflage);

    /// <summary>
    /// The order matters: Connect comes before Build, which uses injected services, and the flag is
    /// set last, so that the public lists are not read before they exist.
    /// </summary>
    void Init()
    {
        if (_Initialized)
            return;
        Connect();
        // The three helpers are created by field initialisers, so the container has to fill them
        // explicitly.
        var services = ContainerHolder.Container;
        services.Inject(_Names);
        services.Inject(_StatBlocks);
        services.Inject(_AbilityBlock);
        Build();
        _Initialized = true;
    }

    void Refresh(string modelId, int count, StatsData data, bool byChangeSlot)
    {
        // Only another model scrolls back to the top. Setting up the same one again, for instance
        // after an upgrade, keeps the player's place.
        if (ModelId != modelId)
            _ScrollRect.Offset = Vector2.Zero;
        ModelId = modelId;
        _Shown = data;
        // A type without an entry in the map gives the enum's default value instead of an
        // exception.
        var type = _InventoryService.ItemTypeToInventoryItemType.GetValueOrDefault(_InventoryService.InventoryDefsDict[modelId].Type);
        RefreshTypeInfo(modelId);
        RefreshBlocks(ShowConfig.For(type), count, byChangeSlot);
    }

    void RefreshBlocks(ItemInfoWidgetShowConfig show, int count, bool byChangeSlot)
    {
        // Runs before the rows are filled, because filling them registers the cells that shall
        // blink. Play also ends an earlier StopBlinking.
        _BlinkingHandler.Reset();
        _BlinkingHandler.Play();
        _ItemTypeInfoView.Shown(show.ShowHeader);
        RefreshItemIcon(show.ShowHeader && show.ShowItemImage);
        RefreshItemLevelInfo(show.ShowLevelView ? _Shown.MainItemId : null);

        // Without a name above them, the upgrade points need a caption.
        _LevelCaption.Shown(!show.ShowHeader);
        // Needs RefreshItemLevelInfo to have run, since that decides whether _Level is active. The
        // header row thus stays for the upgrade points alone when the name is switched off.
        _Header.Shown(show.ShowHeader || _Level.Object.Active);
        _CountPane.Shown(show.ShowItemCount);
        _CountPicture.Show(show.ShowItemCount ? _Names.GetTextureName(ModelId!) : null);
        _CountText.Value = count.ToSpacedString();

        // Looks up an owned item by model instead of using MainItemId, so the bonus can also
        // appear when the pane was set up by template.
        RefreshItemBonus(show.ShowItemBonus ? _InventoryService.GetFirstOrDefaultItemId(ModelId) : null);
        RefreshTierUpgradeBlock(show.ShowTierUpgrade ? _Shown.MainItemId : null);
        RefreshMergeBlock(show.ShowMerge ? _Shown.MainItemId : null);
        var upgrades = show.ShowUpgradeStatsView ? _StatBlocks.UpgradeRows(_Shown) : [];
        _UpgradeViews.Show(upgrades, FillUpgrade);
        var stats = show.ShowStatsView ? _StatBlocks.StatRows(_Shown, show.ShowExternalStat) : [];
        // Drops stats that already have an upgrade row, so that they do not appear twice. One with
        // an external value stays, because the upgrade row has no place for it: a stat with an
        // escort share of 25 is listed in both blocks, one with 0 only among the upgrades.
        stats.RemoveAll(row => row.ExternalValue == 0 && upgrades.Exists(upgrade => upgrade.Shows(row.StatId)));
        _StatViews.Show(stats, (view, row) => view.Setup(row));
        _SlotViews.Show(show.ShowSlots ? WeaponSlots(ModelId!) : [], (view, row) => view.Setup(row));
        _AbilityViews.Show(show.ShowAbilities ? _AbilityBlock.Rows(_Shown, byChangeSlot) : [], (view, row) => view.Setup(row));
        RefreshItemDescription(show.ShowDescription);
    }

    void RefreshTypeInfo(string modelId)
    {
        var def = _InventoryService.ZephInventoryDefsDict[modelId];
        string? typeKey = ItemTypeInfoView.TypeKeyOf(def, _StatsService);
        int upgrades = _Shown.MainItemId is { } itemId ? _UpgradeItemsService.GetItemAllUpgrade(itemId) : 0;
        _ItemTypeInfoView.Setup(
            _Shown.MainItemId, _Names.GetItemName(modelId), _RankService.GetRank(modelId, _Shown.MainItemId is not null),
            typeKey is null ? null : _Localization.Get(typeKey), upgrades);
        // Goods are shown without a rarity, even if their definition has one.
        bool isGoods = DefaultShowStrategy.IsGoods(_InventoryService.InventoryDefsDict[modelId]);
        _ItemTypeInfoView.ShowKind(isGoods ? Rarity.None : def.Rarity, GameIcons.OfItem(modelId));
    }

    void RefreshItemIcon(bool shown)
    {
        if (!shown)
        {
            PaintTile(null, [], Color.Clear, isShip: false);
            return;
        }

        var def = _InventoryService.ZephInventoryDefsDict[ModelId!];
        // Only an owned item passes on what is aboard; a template is drawn bare.
        var aboard = _Shown.MainItemId is null ? [] : _ShipSlotsEquipmentService.TemplatesAboard(def.Id);
        PaintTile(
            _StatsService.GetMainItemId(def.Id), aboard, Palette.OfRarity(def.Rarity.ToString()), _ShipService.CheckCompatability(def));
    }

    void RefreshItemLevelInfo(string? itemId)
    {
        // Without an owned item the capacity is 0, which hides the bar. The check below also keeps
        // the division from meeting a zero. With level 3 and capacity 12 the text reads "3 / 12"
        // and the bar stands at 0.25.
        int capacity = itemId is null ? 0 : _UpgradeItemsService.UpgradeLevelCapacity(itemId, ModelId!, "");
        _Level.Shown(capacity > 0);
        if (capacity <= 0)
            return;
        int level = _UpgradeItemsService.GetItemAllUpgrade(itemId!);
        _LevelText.Value = $"{level.ToSpacedString()} / {capacity.ToSpacedString()}";
        _LevelBar.Value = level / (float)capacity;
        _LevelBar.Snap();
    }

    void RefreshItemBonus(string? shipId)
    {
        int tokens = shipId is not null && _HolidayEventService.CanShowEvent ? _HolidayEventService.GetItemEventBonus(shipId) : 0;
        // Shown returns the view, so its active state repeats the condition, and the view is
        // filled only when it is visible.
        if (_ItemEventBonusView.Shown(tokens > 0).Object.Active)
        {
            // The service's ticks are used as time remaining and are added to the shared clock to
            // get a moment. An hour is 36,000,000,000 ticks; zero gives the present, which the
            // view treats as ready.
            _ItemEventBonusView.Setup(
                _TextIcons.Price(_HolidayEventService.GetEventCurrencyItemTypeNameKey(), tokens),
                _SharedTime.Now.AddTicks(_HolidayEventService.GetItemEventBonusTimeOfEndTicks(shipId!)),
                _HolidayEventService.GetPreviewColor(_HolidayEventService.CurrentEventId));
        }

        // The daily service is optional, and only its first reward is shown. A missing service, no
        // owned ship, an empty list or a count of 0 all hide the view.
        var reward = shipId is null ? null : _DailyBonus?.GetItemEventBonus(shipId).FirstOrDefault();
        if (_ItemBattleBonusView.Shown(reward is { Count: > 0 }).Object.Active)
        {
            _ItemBattleBonusView.Setup(
                _TextIcons.Price(reward!.TemplateId, reward.Count),
                _SharedTime.Now.AddTicks(_DailyBonus!.GetItemEventBonusTimeOfEndTicks(shipId!)), Palette.Info);
        }
    }

    void RefreshTierUpgradeBlock(string? itemId)
    {
        _ItemTierUpgradeWidget.Shown(itemId is not null);
        if (itemId is null)
            return;
        // After SetupByItemIdForMerge this is the tier of the merge's result, while GetTier below
        // reads that of the owned item. ModelId would give the owned item's model here.
        int newTier = _InventoryService.ZephInventoryDefsDict[_Shown.MainStats.ModelId!].Tier;
        _ItemTierUpgradeWidget.Setup(
            _ItemMergeModule.GetTier(itemId), newTier, _UpgradeItemsService.MaxUpgradeCount(itemId),
            _ItemMergeModule.GetMaxLevelByTier(newTier), _ItemMergeModule.GetCurrentLevel(itemId), newLevel: 0);
    }

    void RefreshMergeBlock(string? itemId)
    {
        bool shown = itemId is not null && _ItemMergeModule.IsMergableItemByItemId(itemId);
        _MergeBlock.Shown(shown);
        if (!shown)
            return;
        _MergeLevelView.Setup(_StatBlocks.LevelRow(itemId!));
        // A full level swaps the upgrade button for the merge button. If there is no further tier,
        // neither is shown.
        bool isFull = _UpgradeItemsService.UpgradeAvailable(itemId!, ItemMergeModule.LevelStatId) == UpgradeResult.MaxUpgrades;
        UpgradeLevelButton!.Shown(!isFull);
        MergeButton!.Shown(isFull && _ItemMergeModule.HasNextMergeTier(ModelId!));
    }

    void FillUpgrade(ItemStatUpgradeView view, UpgradeStatRow row)
    {
        view.Setup(row);
        // A null callback hides the button of the row. The lambda reads _Shown at the press and
        // not now.
        view.ClickCallback = row.Upgradeble ? () => _Shown.UpgradeAction?.Invoke(row.StatId) : null;
    }

    /// <summary>
    /// A ship's slots come from the equipment definitions, those of other units from their stats
    /// without the hidden ones. Slots of one type become one row with their sockets added up: two
    /// slots of the same type with 2 and 1 sockets give a single row with 3.
    /// </summary>
    List<ItemSlotInfo> WeaponSlots(string modelId)
    {
        var slots = _ShipService.CheckCompatability(modelId)
            ? _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.Values.Where(slot => slot.PawnId == modelId)
                .Select(slot => (Type: slot.SlotType, slot.SocketCount))
            : _StatsService.GetPawnWeaponSlots(modelId).Where(slot => !slot.HiddenSlot)
                .Select(slot => (Type: slot.EquipmentSlotType, slot.SocketCount));
        return
        [
            .. slots.Where(slot => IsWeaponSlot(slot.Type))
                .GroupBy(slot => slot.Type, slot => slot.SocketCount)
                .Select(kind => new ItemSlotInfo(_Localization.Get(GetSlotNameKey(kind.Key)), GameIcons.Of(kind.Key), kind.Sum())),
        ];
    }

    void RefreshItemDescription(bool shown)
    {
        _Description.Shown(shown);
        // Stays empty if the block is hidden or the item has no such figures, so that the Show
        // call below clears the rows of the previous item.
        List<StatInfo> figures = [];
        if (shown && _StatsService.TryGetItemInfoStats(ModelId!, out var stats))
        {
            // Length and beam are turned into text by the distance service; other figures get a
            // localised postfix.
            figures = stats.ConvertAll(stat => new StatInfo(
                _Localization.Get(GetItemInfoStatNameKey(stat.InfoStatId)),
                stat.InfoStatId is "Length" or "Beam"
                    ? _DistanceService.GetLengthText(stat.InfoStatValue)
                    : $"{stat.InfoStatValue.ToSpacedString()}{_Localization.Get(GetItemInfoStatPostfixKey(stat.InfoStatId))}"));
        }

        _InfoViews.Show(figures, (view, row) => view.Setup(row));
        // The text belongs to the main item id of the model, so models that share one also share
        // their description.
        _DescriptionText.Value = shown ? _Localization.Get(GetItemHistoryDescriptionKey(_StatsService.GetMainItemId(ModelId!))) : "";
    }
}
