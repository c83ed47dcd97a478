namespace Zeph.Audio;

/// <summary>Blends the mix above water into the muffled one below it.</summary>
public sealed class AudioMixerService
{
    /// <param name="immerseLevel">From 0 (above the water) to 1 (below it).</param>
    public void MixerUpdate(float immerseLevel) => App.Current.Sound.UnderWater = immerseLevel;
}
