using Vantor.Drawing;
using Vantor.Interface;

namespace TamberLib.UI.Images;

/// <summary>Shows a picture from the content in the empty image on its object, without delaying a frame.</summary>
[UnusedByGame]
public sealed class RawImageLoader : Component
{
    public event Action? OnImageLoaded;

    public required string AssetName { get; init; }

    /// <summary>If false, the image's colour does not change.</summary>
    public bool IsUseDefaultColor { get; init; } = true;
    public Color DefaultColor { get; init; } = Color.White;
    public Color ColorBeforeLoad { get; init; } = Color.Black;

    Image Image => field ??= Object.Require<Image>();

    protected override void OnEnabled()
    {
        if (Image.Texture is not null)
            return;
        Tint(ColorBeforeLoad);
        if (TexturePreloader.Instance?.GetTexture(AssetName) is { } preloaded)
            Show(preloaded);
        else
            Start(TexturePreloader.Read(AssetName, Show));
    }

    void Show(Texture texture)
    {
        Image.Texture = texture;
        Tint(DefaultColor);
        OnImageLoaded.RaiseEach();
    }

    void Tint(Color color)
    {
        if (IsUseDefaultColor)
            Image.Color = color;
    }
}
