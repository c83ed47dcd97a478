using Vantor.Sound;

namespace Zeph.Audio;

/// <summary>Blends the mix above water into the one below it, where everything is muffled and the deep is heard.</summary>
public sealed class AudioMixerService
{
    const string DeepAmbience = "ambience_underwater_loop";
    const float AmbienceFadeSeconds = 0.4f;

    PlayingSound? _Ambience;

    /// <param name="immerseLevel">From 0, above the water, to 1, below it.</param>
    public void MixerUpdate(float immerseLevel)
    {
        var sound = App.Current.Sound;
        bool wasDry = sound.UnderWater == 0;
        sound.UnderWater = immerseLevel;
        if (immerseLevel > 0 && wasDry)
            _Ambience = sound.Play(DeepAmbience)?.FadeIn(AmbienceFadeSeconds);
        else if (immerseLevel == 0 && !wasDry)
            _Ambience?.Stop(AmbienceFadeSeconds);
    }
}
