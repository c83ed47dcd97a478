/*
 * Lays out a cell with picture and label for each entry of Icons.Names in a scrolling grid, so a
 * new name there appears without a change here.
 */
using Vantor.Interface;

namespace Zeph.Gallery.Interface;

[GalleryScene("icons", "every icon with its name")]
sealed class IconsScene : GalleryScene
{
    protected override void OnCreated()
    {
        var page = Ui.Screen("Icons", parent: Object).Plate(Palette.Ink900).Stretch().AsColumn(16, new Insets(40, 24));
        page.Label("Icons", TextStyle.ScreenTitle);
        var view = page.Scroll().Sized(0, 100).Grow();
        view.Content.AsGrid(new Vector2(101, 86), spacing: 7);
        foreach (string name in Icons.Names)
        {
            // The label is shortened to fit the narrow cell, so the tooltip carries the full name.
            var cell = view.Content.Plate(Palette.Ink850, Metrics.ButtonCorner).WithTooltip(name)
                .AsColumn(4, new Insets(4, 0), Align.Center, Align.Center);
            cell.Icon(name, 44);
            cell.Label(name, TextStyle.Tiny with { Weight = FontWeight.Medium }, Palette.TextLow).Shortened();
        }
    }
}
