using Quill.UI.Parts;
using Vantor.Drawing;

namespace Zeph.Shell.ChangeLog;

/// <summary>The news of this version, as headings, paragraphs, pictures and gaps.</summary>
[ContentKind]
public sealed class ChangeLogWindowConfig : DataAsset
{
    /// <summary>Whether the window opens automatically after an update.</summary>
    public bool Show { get; init; }
    public List<LabelItemData> LabelDatas { get; init; } = [];
    public List<TextItemData> TextItemDats { get; init; } = [];
    public List<ImageItemData> ImageDatas { get; init; } = [];
    public List<SpacerItemData> SpacerDatas { get; init; } = [];

    public DynamicPanelData GetItemsData()
    {
        BaseItemData[] all = [.. LabelDatas, .. TextItemDats, .. ImageDatas, .. SpacerDatas];
        return new DynamicPanelData([.. all.OrderBy(item => item.Order)]);
    }
}

/// <param name="ItemsData">From top to bottom.</param>
public sealed record DynamicPanelData(IReadOnlyList<BaseItemData> ItemsData);

/// <summary>One entry of a <see cref="DynamicPanel"/>, which knows how it is shown.</summary>
public abstract class BaseItemData
{
    /// <summary>Items with a lower number are higher up.</summary>
    public int Order { get; init; }

    public abstract IElement Create(IElement root);
}

public sealed class LabelItemData : BaseItemData
{
    public required string TextKey { get; init; }
    public float FontSize { get; init; } = 20;

    /// <summary>A colour of the palette, by name.</summary>
    public string Color { get; init; } = "text-hi";
    public TextAlign Alignment { get; init; } = TextAlign.Left;

    public override IElement Create(IElement root) =>
        root.Label("", TextStyle.PanelTitle with { Size = FontSize }, new PaletteColor(Color)).Aligned(Alignment).Says(TextKey);
}

public sealed class TextItemData : BaseItemData
{
    public required string TextKey { get; init; }
    public float FontSize { get; init; } = 18;

    public override IElement Create(IElement root) => root.Paragraph("", new TextStyle(FontSize)).Says(TextKey);
}

public sealed class ImageItemData : BaseItemData
{
    /// <summary>The path of a picture in the content, without the file extension.</summary>
    public required string Sprite { get; init; }

    /// <summary>At 1 the picture is as wide as the panel.</summary>
    public float Scale { get; init; } = 1;

    public override IElement Create(IElement root)
    {
        if (Resources.Load<Texture>(Sprite) is not { } picture)
        {
            Log.Error($"The change log names a picture '{Sprite}', which does not exist.");
            return root.Box();
        }

        var image = root.Image(picture);
        image.Add(new AspectFitter { Ratio = (float)picture.Width / picture.Height });
        image.Transform.LocalScale = new Vector3(Scale);
        return image;
    }
}

public sealed class SpacerItemData : BaseItemData
{
    public int Space { get; init; }

    public override IElement Create(IElement root) => root.Box("gap").Sized(0, Space);
}
