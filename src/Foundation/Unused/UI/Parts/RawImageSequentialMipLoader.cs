using System.Collections;
using Vantor.Drawing;
using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Shows the texture of the raw image on its object from coarse to fine, one mipmap level after the other.</summary>
[UnusedByGame]
public sealed class RawImageSequentialMipLoader : Widget
{
    Texture? _Texture;

    /// <summary>0 is the full size, and each level is half the one before.</summary>
    public int StartingMipmapLevel { get; init; } = 2;

    protected override void OnCreated()
    {
        _Texture = Object.Get<Image>()?.Texture is { Depth: 1 } flat ? flat : null;
        _Texture?.RequestedMipLevel = StartingMipmapLevel;
    }

    protected override void OnFirstFrame()
    {
        if (_Texture is not null)
            Start(Refine(_Texture));
    }

    /// <summary>Restores the full size. Others use the same texture, and the routine that would refine it ends with this object.</summary>
    protected override void OnDisabled() => _Texture?.RequestedMipLevel = 0;

    /// <summary>All levels are in memory, so a requested one is available by the next frame.</summary>
    static IEnumerator Refine(Texture texture)
    {
        while (texture.RequestedMipLevel > 0)
        {
            yield return Wait.NextFrame;
            texture.RequestedMipLevel--;
        }
    }
}
