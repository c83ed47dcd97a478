using Zeph.Rendering.Effects;

namespace Zeph.Presentation.StatusEffects;

/// <summary>What is seen and heard when this ship burns or floods; an empty name stands for nothing.</summary>
public sealed class ShipStatusEffectView : ViewPart
{
    public string FireVFXName = EffectNames.Fire, FireSFXName = "";
    public string SinkVFXName = "", SinkSFXName = "";
}
