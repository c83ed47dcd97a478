namespace Zeph.Cards.Info;

/// <summary>How many mounts of one type a ship or unit has.</summary>
public sealed class ItemSlotView : Widget
{
    Text _SlotTypeText = null!, _SlotCountText = null!;
    Icon _SlotTypeImage = null!;

    public static ItemSlotView Build(IElement parent)
    {
        var view = parent.Row(14).Sized(0, 32).Named("slot").Add(new ItemSlotView());
        view._SlotTypeImage = view.Icon("ship", 24, Palette.TextMid);
        view._SlotTypeText = view.Label("").Shortened().Grow();
        view._SlotCountText = view.Label("", TextStyle.Figure(18));
        return view;
    }

    public void Setup(ItemSlotInfo slot)
    {
        _SlotTypeImage.IconName = slot.Icon;
        _SlotTypeText.Value = slot.SlotTypeName;
        _SlotCountText.Value = $"×{slot.Count}";
    }
}

/// <summary>A figure under an item's description.</summary>
public sealed class ItemStatInfoView : Widget
{
    Text _StatNameText = null!, _StatValueText = null!;

    public static ItemStatInfoView Build(IElement parent)
    {
        var view = parent.Row(12).Sized(0, 26).Named("figure").Add(new ItemStatInfoView());
        view._StatNameText = view.Label("", TextStyle.Body, Palette.TextMid).Shortened().Grow();
        view._StatValueText = view.Label("", TextStyle.Figure(16));
        return view;
    }

    public void Setup(StatInfo info)
    {
        _StatNameText.Value = info.StatName;
        _StatValueText.Value = info.StatValue;
    }
}

public sealed class ItemAbilityView : Widget
{
    Text _AbilityNameText = null!, _AbilityDescriptionText = null!, _LvlChangeText = null!;
    Shape _PassiveAbilityTag = null!, _BuffAbilityTag = null!, _NewTag = null!;
    Icon _AbilityImage = null!;

    public ItemAbilityInfo? Info { get; private set; }

    public static ItemAbilityView Build(IElement parent)
    {
        var view = parent.Row(14, across: Align.Start).Named("ability").Add(new ItemAbilityView());
        var tile = view.Plate(Palette.Ink700, new Contour(Metrics.ButtonCorner, Cut: 12)).Bordered(Palette.Line.WithAlpha(0.3f)).Sized(52);
        view._AbilityImage = tile.Icon("boost", 30).At(Anchor.Center);
        var lines = view.Column(2).Grow();
        var title = lines.Row(8);
        view._AbilityNameText = title.Label("");
        view._PassiveAbilityTag = Tag(title, "Menu/ItemInfo/Passive", Palette.TextMid);
        view._BuffAbilityTag = Tag(title, "Menu/ItemInfo/Buff", Palette.Warn);
        view._NewTag = Tag(title, "Menu/ItemInfo/New", Palette.Good);
        view._LvlChangeText = title.Label("", TextStyle.SmallLabel, Palette.TextMid);
        view._AbilityDescriptionText = lines.Paragraph("", TextStyle.Small);
        return view;
    }

    public void Setup(ItemAbilityInfo info)
    {
        Info = info;
        _AbilityImage.IconName = info.Icon;
        _AbilityNameText.Value = info.AbilityName;
        _AbilityNameText.Color = info.IsNew ? Palette.Good : Palette.TextHi;
        _AbilityDescriptionText.Value = info.Description;
        _PassiveAbilityTag.Shown(info.PassiveAbility);
        _BuffAbilityTag.Shown(info.Buff);
        _NewTag.Shown(info.IsNew);
        _LvlChangeText.Shown(info.LvlChangeText.Length > 0).Value = info.LvlChangeText;
    }

    static Shape Tag(IElement parent, string key, Color color)
    {
        var tag = parent.Plate(color.WithAlpha(0.16f), Contour.Raked(3)).Sized(0, 22).AsRow(padding: new Insets(10, 0));
        tag.Label("", TextStyle.SmallLabel, color).Says(key);
        return tag;
    }
}
