/*
 * Lays out a heading row of icon, title and divider above an empty grid; Setup can change the
 * heading later without touching the cards under ItemsRoot.
 */
namespace Zeph.Shop;

/// <summary>A titled grid of the armoury's cards.</summary>
public sealed class ItemsGroupWidget : Widget
{
    const float HeadingHeight = 40;

    readonly Icon _Icon;
    readonly Text _Header;

    public ItemsGroupWidget(IElement parent, Vector2 cellSize, float spacing)
    {
        parent.Column(4).Add(this);
        var heading = this.Row(10).Sized(0, HeadingHeight);
        _Icon = heading.Icon("armory", 26, Palette.TextMid);
        _Header = heading.Label("", TextStyle.PanelTitle);
        heading.Divider().ShareWidth();
        ItemsRoot = this.Box("cards").AsGrid(cellSize, spacing);
    }

    /// <summary>
    /// Left empty by the constructor; whoever uses the widget adds the cards.
    /// </summary>
    public RectTransform ItemsRoot { get; }

    public void Setup(string headerKey, string icon)
    {
        _Header.Says(headerKey);
        _Icon.IconName = icon;
    }
}
