namespace Zeph.Shop;

/// <summary>A titled grid of the armoury's cards.</summary>
public sealed class ItemsGroupWidget : Widget
{
    const float HeadingHeight = 40;

    Icon _Icon = null!;
    Text _Header = null!;

    public RectTransform ItemsRoot { get; private set; } = null!;

    public static ItemsGroupWidget Build(IElement parent, Vector2 cellSize, float spacing)
    {
        var group = parent.Column(4).Add(new ItemsGroupWidget());
        var heading = group.Row(10).Sized(0, HeadingHeight);
        group._Icon = heading.Icon("armory", 26, Palette.TextMid);
        group._Header = heading.Label("", TextStyle.PanelTitle);
        heading.Divider().Sharing();
        group.ItemsRoot = group.Box("cards").AsGrid(cellSize, spacing);
        return group;
    }

    public void Setup(string headerKey, string icon)
    {
        _Header.Says(headerKey);
        _Icon.IconName = icon;
    }
}
