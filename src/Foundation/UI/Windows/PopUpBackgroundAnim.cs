using Vantor.Drawing;

namespace Zeph.UI.Windows;

/// <summary>Blurs the world behind a window as the window fades in.</summary>
public sealed class PopUpBackgroundAnim : Component
{
    const float FullBlur = 0.6f;

    PostVolume? _Blur;

    public float CurrentAlpha
    {
        get;
        set
        {
            field = value;
            _Blur ??= Object.Add(new PostVolume { Effects = new PostEffects { Blur = FullBlur } });
            _Blur.Weight = value;
        }
    }
}
