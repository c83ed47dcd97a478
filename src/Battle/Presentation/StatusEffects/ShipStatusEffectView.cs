using Zeph.Rendering.Effects;

namespace Zeph.Presentation.StatusEffects;

/// <summary>The effects and sounds of a burning or flooding ship; an empty name plays nothing.</summary>
public sealed class ShipStatusEffectView : ViewPart
{
    public string FireVFXName = EffectNames.Fire, FireSFXName = "";
    public string SinkVFXName = "", SinkSFXName = "";
}
