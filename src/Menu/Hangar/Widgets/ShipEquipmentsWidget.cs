/*
 * Shows the slots of one ship as a row of cards and reports clicks on them. Setup takes the slots
 * from the equipment service, sorts them, fills a view for each and fits the card widths.
 * RefreshSelect moves the mark without refilling anything. The list of views can hold inactive
 * ones, so lookups and the width calculation go through SlotViews, which yields only the active.
 */
using TamberLib.Fleet.Equipment;
using Zeph.Cards;
using Zeph.Items;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using static Zeph.Localization.Constants.MenuStringKeys;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Hangar.Widgets;

/// <summary>A slot with what is shown in it: a template, and for an owned ship the item itself.</summary>
public readonly record struct SlotViewData(string SlotId, string? ItemModelId, string? ItemId);

/// <summary>The slots of one ship as a row of cards, main weapons first.</summary>
public sealed class ShipEquipmentsWidget : ScreenWidget
{
    /// <summary>
    /// The position of a type here is its sort key. A type that is missing gets -1 from
    /// Array.IndexOf and so lands before Cannon, which has 0.
    /// </summary>
    static readonly EquipmentSlotType[] _DesiredOrder =
    [
        EquipmentSlotType.Cannon, EquipmentSlotType.Turret, EquipmentSlotType.Mortar, EquipmentSlotType.GuidedMissile,
        EquipmentSlotType.StrategicMissile, EquipmentSlotType.Torpedo, EquipmentSlotType.UnguidedTorpedo, EquipmentSlotType.AutoCannon,
        EquipmentSlotType.AntiAir, EquipmentSlotType.Bomber, EquipmentSlotType.Fighter, EquipmentSlotType.Drone, EquipmentSlotType.Landing,
        EquipmentSlotType.Marine, EquipmentSlotType.Helicopter, EquipmentSlotType.Satellite, EquipmentSlotType.Consumable,
        EquipmentSlotType.Camouflage,
    ];

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    readonly List<EquipmentSlotItemWidget> _SlotViews = [];
    readonly ScrollView _Row;
    string? _LastShipModel;
    /// <summary>
    /// Replaced by each Setup. With null a click still marks the slot, but nobody is told.
    /// </summary>
    Action<SlotViewData>? _Select;

    public ShipEquipmentsWidget(IElement parent)
    {
        parent.Box("slots").Add(this);
        _Row = HangarPanel.CardRow(this);
        // Card widths follow from the width of this widget, so a resize has to fit them again.
        RectTransform.SizeChanged += FitCards;
        Connect();
    }

    /// <summary>
    /// Read only while the cards are fitted, so a new value shows after the next Setup or resize.
    /// </summary>
    public float CardHeight { get; set; } = HangarPanel.ItemCardHeight;

    public IEnumerable<EquipmentSlotItemWidget> SlotViews => _SlotViews.Where(view => view.Object.Active);

    /// <param name="tryShowItem">Show what the player's own ship of this template carries, if there is one.</param>
    public void Setup(string shipModelId, bool tryShowItem, Action<SlotViewData>? select)
    {
        // Only a change of ship scrolls back to the start; refilling the same ship keeps the
        // player's place in the row.
        if (shipModelId != _LastShipModel)
            _Row.Offset = Vector2.Zero;
        _LastShipModel = shipModelId;
        _Select = select;
        // Drops the old mark, so a caller that wants a slot marked calls RefreshSelect after
        // Setup, not before.
        RefreshSelect(null);

        bool isOwned = tryShowItem && _InventoryService.GetFirstOrDefaultItemId(shipModelId) is not null;
        // The sort is stable, so slots of the same type keep the order in which the service gives
        // them.
        var slots = _ShipSlotsEquipmentService.GetPawnStateByModelId(shipModelId, isOwned)
            .Where(entry => ShipSlotsEquipmentService.CanShowSlot(entry.Slot.SlotType))
            .OrderBy(entry => Array.IndexOf(_DesiredOrder, entry.Slot.SlotType))
            .ToList();
        // A view gets OnClick once, when it is created. OnClick reads _Select at the time of the
        // click, so reused views follow the newest callback.
        _SlotViews.ShowEach(slots, () => new EquipmentSlotItemWidget(_Row.Content, OnClick), ShowSlot);
        // Has to come after the views are shown, because the share of each card depends on how
        // many are active.
        FitCards();

        void ShowSlot(EquipmentSlotItemWidget view, (EquipmentSlotDef Slot, string? ItemId) entry)
        {
            var (slot, itemId) = entry;
            string? model = slot.DefaultItem;
            // For an owned ship an empty slot stays empty. Keeping the template's default item
            // here would show equipment that she does not carry.
            if (isOwned)
                model = itemId is null ? null : _InventoryService.GetTemplateId(itemId);
            view.Setup(slot, new SlotViewData(slot.Id, string.IsNullOrEmpty(model) ? null : model, itemId));
        }
    }

    /// <param name="slotId">Null marks no slot.</param>
    public void RefreshSelect(string? slotId)
    {
        // Goes through the inactive views too, so that none comes back with an old mark.
        foreach (var view in _SlotViews)
            view.Card.Select(view.Data.SlotId == slotId);
        if (GetSlotById(slotId) is { } selected)
            _Row.RevealSoon(selected);
    }

    /// <summary>
    /// With withLock false, locked slots are passed over. Null if no active slot fits.
    /// </summary>
    public EquipmentSlotItemWidget? GetFirstSlotForType(EquipmentSlotType slotType, bool withLock) =>
        SlotViews.FirstOrDefault(view => view.SlotType == slotType && (withLock || !view.LockSlot));

    public EquipmentSlotItemWidget? GetSlotById(string? slotId) => SlotViews.FirstOrDefault(view => view.Data.SlotId == slotId);

    /// <summary>Many slots get narrower cards. The row scrolls only if even the narrowest ones do not fit.</summary>
    void FitCards()
    {
        // A row of n cards has n - 1 gaps, so one gap is added before dividing and taken off each
        // share. With a width of 1000, a gap of 10 and 5 cards: 1010 / 5 - 10 = 192, and 5 * 192 +
        // 4 * 10 = 1000. Max keeps the divisor at 1 while no slot is shown.
        float share = (RectTransform.Size.X + HangarPanel.Gap) / Math.Max(SlotViews.Count(), 1) - HangarPanel.Gap;
        // Rounded down, since rounding up could make the row slightly too wide and let it scroll
        // for nothing.
        float width = Math.Clamp(MathF.Floor(share), ItemCardView.MinWidthWithName, HangarPanel.ItemCardWidth);
        foreach (var view in _SlotViews)
            view.Sized(width, 0).Card.Sized(width, CardHeight);
    }

    void OnClick(SlotViewData slot)
    {
        // Marks first, so that a selection made by the callback is the one that stands.
        RefreshSelect(slot.SlotId);
        _Select?.Invoke(slot);
    }
}

/// <summary>One slot: the card of what is in it, below the name of its kind.</summary>
public sealed class EquipmentSlotItemWidget : ScreenWidget
{
    public const float CaptionHeight = 28;

    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly LandingConfigService _LandingConfigService = null!;

    readonly Text _Kind;
    readonly Icon _Lock, _AirLift;

    public EquipmentSlotItemWidget(IElement parent, Action<SlotViewData> clicked)
    {
        parent.Column().Named("slot").Sized(HangarPanel.ItemCardWidth, 0).Add(this);
        var caption = this.Row(4, new Insets(2, 0, 2, 6)).Sized(0, CaptionHeight);
        _Lock = caption.Icon("lock", 16).Rimmed().WithHint("Hangar/LockedSlot");
        _AirLift = caption.Icon(GameIcons.Of(ItemSubtype.TransportHelicopter), 20).Rimmed()
            .WithHint(GetItemTypeNameKey(nameof(ItemSubtype.TransportHelicopter)));
        _Kind = caption.Label("", TextStyle.SmallLabel).Rimmed().Grow();
        _Kind.Overflow = TextOverflow.Shrink;
        Card = HangarPanel.OwnCard(this, HangarPanel.ItemCardHeight);
        Card.Mark = CardMark.Fillable;
        // Data is read at the click, not captured here, so a reused view reports the slot it shows
        // now.
        Card.ClickCallback = () => clicked(Data);
        Connect();
    }

    public ItemCardView Card { get; }
    public SlotViewData Data { get; private set; }
    public EquipmentSlotType SlotType { get; private set; }
    public bool LockSlot { get; private set; }
    public string Caption => _Kind.Value;

    public void Setup(EquipmentSlotDef slot, SlotViewData data)
    {
        Data = data;
        SlotType = slot.SlotType;
        LockSlot = slot.Lock;

        // The item comes first because a filled slot of an owned ship has both ids, and only the
        // item id leads to the player's own piece. With neither id the card shows the bare slot
        // type.
        if (data.ItemId is not null)
            _ItemCardViewService.Refresh(data.ItemId, showOwned: false, Card, showEquipped: false);
        else if (data.ItemModelId is not null)
            _ItemCardViewService.Refresh(data.ItemModelId, Card);
        else
            _ItemCardViewService.Refresh(slot.SlotType, Card);

        _Lock.Shown(slot.Lock);
        _AirLift.Shown(_LandingConfigService.GetLandingTypeBySlot(slot.Id) == LandingType.Helicopter);
        _Kind.Says(GetSlotNameKey(slot.SlotType));
        Card.Mounts = slot.SocketCount;
    }
}
