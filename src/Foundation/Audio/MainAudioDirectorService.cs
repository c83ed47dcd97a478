using Vantor.Interface;
using Zeph.Signals;

namespace Zeph.Audio;

/// <summary>On a button, switch or list: the sound that it makes in port in place of the ordinary click; none for an empty name.</summary>
public sealed class SoundButton : Component
{
    public string TrackName { get; init; } = "Click03";
}

/// <summary>Gives every control its click, in every context.</summary>
public sealed class MainAudioDirectorService : AudioDirectorService
{
    protected override void SubscribeOnSignals()
    {
        PlayOn<DefaulClickSignal>(_ => "Click01", single: true);
        App.Current.Interface.Used += OnUsed;
    }

    void OnUsed(Selectable control)
    {
        if (control.Object.Get<SoundButton>() is { } own)
            SignalBus.FireSignal(new PlaySoundSignal(own.TrackName));
        else if (control.Navigable)
            SignalBus.FireSignal(new DefaulClickSignal());
    }
}
