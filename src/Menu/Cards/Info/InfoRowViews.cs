/*
 * Holds the row widgets for mounts, plain figures and abilities. Each constructor builds the fixed
 * parts once inside a row of the given parent, with empty texts, and Setup then writes the data
 * into them. Setup can be called again with other data, so a view can be reused instead of
 * rebuilt.
 */
namespace Zeph.Cards.Info;

/// <summary>How many mounts of one type a ship or unit has.</summary>
public sealed class ItemSlotView : Widget
{
    readonly Text _SlotTypeText, _SlotCountText;
    readonly Icon _SlotTypeImage;

    public ItemSlotView(IElement parent)
    {
        parent.Row(14).Sized(0, 32).Named("slot").Add(this);
        _SlotTypeImage = this.Icon("ship", 24, Palette.TextMid);
        _SlotTypeText = this.Label("").Shortened().Grow();
        _SlotCountText = this.Label("", TextStyle.Figure(18));
    }

    /// <summary>
    /// Replaces all three parts; a count of 3 reads ×3.
    /// </summary>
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
    readonly Text _StatNameText, _StatValueText;

    public ItemStatInfoView(IElement parent)
    {
        parent.Row(12).Sized(0, 26).Named("figure").Add(this);
        _StatNameText = this.Label("", TextStyle.Body, Palette.TextMid).Shortened().Grow();
        _StatValueText = this.Label("", TextStyle.Figure(16));
    }

    public void Setup(StatInfo info)
    {
        _StatNameText.Value = info.StatName;
        _StatValueText.Value = info.StatValue;
    }
}

/// <summary>
/// Shows an icon tile beside a title line and a description. The tags for passive, buff and new are
/// all built up front, and Setup only shows or hides them, so refilling a row creates no widgets.
/// </summary>
public sealed class ItemAbilityView : Widget
{
    readonly Text _AbilityNameText, _AbilityDescriptionText, _LvlChangeText;
    readonly Shape _PassiveAbilityTag, _BuffAbilityTag, _NewTag;
    readonly Icon _AbilityImage;

    public ItemAbilityView(IElement parent)
    {
        // Aligned to the start, so that the tile stays level with the title when the description
        // runs over several lines.
        parent.Row(14, across: Align.Start).Named("ability").Add(this);
        var tile = this.Plate(Palette.Ink700, new Contour(Metrics.ButtonCorner, Cut: 12)).Bordered(Palette.Line.WithAlpha(0.3f)).Sized(52);
        _AbilityImage = tile.Icon("boost", 30).At(Anchor.Center);
        var lines = this.Column(2).Grow();
        var title = lines.Row(8);
        _AbilityNameText = title.Label("");
        _PassiveAbilityTag = Tag(title, "Menu/ItemInfo/Passive", Palette.TextMid);
        _BuffAbilityTag = Tag(title, "Menu/ItemInfo/Buff", Palette.Warn);
        _NewTag = Tag(title, "Menu/ItemInfo/New", Palette.Good);
        _LvlChangeText = title.Label("", TextStyle.SmallLabel, Palette.TextMid);
        _AbilityDescriptionText = lines.Paragraph("", TextStyle.Small);
    }

    /// <summary>
    /// Null until the first Setup, then the data that the view was last filled with.
    /// </summary>
    public ItemAbilityInfo? Info { get; private set; }

    /// <summary>
    /// Sets every part on each call, including the tags that do not apply and the colour of the
    /// name. A skipped one would keep the state of the ability shown before.
    /// </summary>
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
        // The text is empty when there is no level change, and the label is hidden then.
        _LvlChangeText.Shown(info.LvlChangeText.Length > 0).Value = info.LvlChangeText;
    }

    /// <summary>
    /// One colour serves both the text and, at low opacity, the plate behind it, so a new kind of
    /// tag needs only a key and a colour.
    /// </summary>
    static Shape Tag(IElement parent, string key, Color color)
    {
        var tag = parent.Plate(color.WithAlpha(0.16f), Contour.Raked(3)).Sized(0, 22).AsRow(padding: new Insets(10, 0));
        tag.Label("", TextStyle.SmallLabel, color).Says(key);
        return tag;
    }
}
