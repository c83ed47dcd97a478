using TamberLib.Toolbox.Components;
using Vantor.Interface;

namespace TamberLib.UI.Texts;

/// <summary>Draws a text on another canvas, at the position given by its layout.</summary>
[UnusedByGame]
public sealed class TextClone : Component
{
    public required Text Text { get; init; }

    /// <summary>If null, the object with <see cref="TextCanvasCustomTag"/> is used. Without either, the text does not change.</summary>
    public RectTransform? TextCanvas { get; init; }
    public string TextCanvasCustomTag { get; init; } = "";

    public Text? Clone { get; private set; }

    protected override void OnFirstFrame()
    {
        if ((TextCanvas ?? TagRegistry.GetObjectByTag(TextCanvasCustomTag)?.Transform) is not RectTransform canvas)
            return;
        Text.RectTransform.RebuildLayoutNow();
        Clone = canvas.Label(Text.Value, Text.Style, Text.Color).Aligned(Text.Alignment).At(Anchor.Center);
        Clone.Overflow = Text.Overflow;
        Clone.RectTransform.Pivot = Text.RectTransform.Pivot;

        // The original keeps its space in the layout.
        Text.Color = Color.Clear;
    }

    protected override void OnLateFrame()
    {
        if (!Clone.IsAlive())
            return;
        Clone.Value = Text.Value;
        Clone.RectTransform.OwnSize = Text.RectTransform.Size;
        Clone.Transform.Position = Text.Transform.Position;
    }

    protected override void OnEnabled() => Clone.IfAlive()?.Shown(true);

    protected override void OnDisabled() => Clone.IfAlive()?.Shown(false);

    protected override void OnDestroyed() => Clone.IfAlive()?.Object.Destroy();
}
