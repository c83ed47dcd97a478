using Vantor.Drawing.Outdoors;
using Vantor.Sound;

namespace Zeph.Audio;

/// <summary>What the weather and the deep add to the sound of the sea: the storm above the water, its hum below.</summary>
public sealed class SeaAmbience : Component
{
    const float FadeSeconds = 1.2f;

    /// <summary>Once this share of the view is under water, the ears count as being there too.</summary>
    const float UnderWaterFrom = 0.5f;

    PlayingSound? _Storm, _Deep;

    protected override void OnFrame()
    {
        bool isUnder = App.Sound.UnderWater > UnderWaterFrom;
        float rain = Seascape.Current?.Mood.Rain ?? 0;
        Keep(ref _Storm, "ambience_storm_loop", !isUnder && rain > 0);
        _Storm?.Volume = _Storm.Info.Volume * Maths.Square(rain);
        Keep(ref _Deep, "ambience_underwater_loop", isUnder);
    }

    protected override void OnDisabled()
    {
        _Storm?.Stop(FadeSeconds);
        _Deep?.Stop(FadeSeconds);
        _Storm = _Deep = null;
    }

    void Keep(ref PlayingSound? loop, string name, bool playing)
    {
        if (playing)
        {
            // A scene has its first frames before it becomes the active one, which ends all earlier sounds.
            if (loop is not { IsPlaying: true })
                loop = App.Sound.Play(name)?.FadeIn(FadeSeconds);
            return;
        }

        loop?.Stop(FadeSeconds);
        loop = null;
    }
}
