using TamberLib.Fleet.Equipment;
using Zeph.Cards;

namespace Zeph.Hangar.Widgets;

/// <summary>A card that can be chosen: an owned item, a template for sale, or the empty slot.</summary>
public sealed class EquipmentItemWidget(ItemCardView card, ItemCardViewService cards) : IElement
{
    EquipmentSlotType _SlotType;

    public ItemCardView Card => card;
    public RectTransform RectTransform => card.RectTransform;

    /// <summary>The item id if it is owned, otherwise the template id; null for the empty slot.</summary>
    public string? ItemId { get; private set; }

    public bool IsInventoryItem { get; private set; }
    public bool Selected => card.SetupData.Selected;

    public void Setup(string? id, bool isInventoryItem, EquipmentSlotType slotType)
    {
        ItemId = id;
        IsInventoryItem = isInventoryItem;
        _SlotType = slotType;
    }

    public void SetStatus(bool selected, bool equipped)
    {
        if (ItemId is null)
            cards.Refresh(_SlotType, card, equipped, selected);
        else if (IsInventoryItem)
            cards.Refresh(ItemId, showOwned: false, card, selected, equipped);
        else
            cards.Refresh(ItemId, card, selected: selected);
    }
}

/// <summary>A titled group of cards in a row. It reuses its cards, and is hidden while it has none.</summary>
public sealed class ItemCardList
{
    public const float Height = HangarPanel.ItemCardHeight + TitleHeight + HangarPanel.CardRowPadding;

    const float TitleHeight = 36;

    readonly List<EquipmentItemWidget> _Pool = [];
    readonly ItemCardViewService _ItemCardViewService;
    readonly RectTransform _Group, _Row;
    int _Count;

    public ItemCardList(IElement parent, string titleKey, ItemCardViewService cards)
    {
        _ItemCardViewService = cards;
        _Group = parent.Column(padding: new Insets(0, 0, HangarPanel.Gap, 0)).Shown(false);
        _Group.Row(padding: new Insets(2, 0, 0, 8)).Sized(0, TitleHeight).Label("", TextStyle.PanelTitle).Says(titleKey).Rimmed();
        _Row = _Group.Row(HangarPanel.Gap);
    }

    public event Action<EquipmentItemWidget>? Clicked;

    /// <summary>The cards in use.</summary>
    public List<EquipmentItemWidget> Views => _Pool.GetRange(0, _Count);

    /// <summary>The cards stay bare until <see cref="Mark"/>.</summary>
    public void Show(IReadOnlyList<string?> ids, bool areInventoryItems, EquipmentSlotType slotType = EquipmentSlotType.None)
    {
        _Count = ids.Count;
        _Group.Shown(_Count > 0);
        while (_Pool.Count < _Count)
        {
            var view = new EquipmentItemWidget(HangarPanel.OwnCard(_Row, HangarPanel.ItemCardHeight), _ItemCardViewService);
            view.Card.ClickCallback = () => Clicked?.Invoke(view);
            _Pool.Add(view);
        }

        foreach (var (index, view) in _Pool.Index())
            view.Shown(index < _Count).Setup(ids.ElementAtOrDefault(index), areInventoryItems, slotType);
    }

    public void Mark(string? selectedId, string? equippedId) =>
        Views.ForEach(view => view.SetStatus(view.ItemId == selectedId, view.ItemId == equippedId));
}
