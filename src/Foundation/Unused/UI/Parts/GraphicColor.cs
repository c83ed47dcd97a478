using Vantor.Interface;

namespace Quill.UI.Parts;

/// <summary>Gives the graphic on its object a colour of the palette.</summary>
[UnusedByGame]
public sealed class GraphicColor : Component
{
    public PaletteColor? Color { get; set; }

    public void Refresh() => Object.Get<Graphic>()?.Color = Color;

    protected override void OnCreated() => Refresh();
}
