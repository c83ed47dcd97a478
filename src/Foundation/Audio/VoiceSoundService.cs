using Quill.Composition;
using Quill.Services;
using Quill.Toolbox;
using Vantor.Sound;
using Zeph.Items.Stats;

namespace Zeph.Audio;

/// <summary>The ship's announcer: one line at a time, none that would come too late, and none of the same kind again too soon.</summary>
public sealed class VoiceSoundService : ILoadableService, IUnloadableService
{
    const float FadeSeconds = 0.3f;

    static readonly string[] _ForcedVoices = ["victory_voice", "lose_voice", "lost_aircraft_voice", "ship_death_voice"];

    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly VoiceConfigService _VoiceConfigService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    /// <summary>The lines that wait. The line being spoken counts as one of them, until an urgent one comes.</summary>
    readonly List<VoiceConfig> _VoiceQueue = [];
    readonly Dictionary<string, double> _GroupSilentUntil = [];
    PlayingSound? _CurrentAudio;
    bool _CurrentCountsAsWaiting, _VoiceStopped;
    double _SilentUntil;

    static double Now => Clock.Current.GameTime;

    public void Load() => _VantorEventProvider.OnUpdate += Update;

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= Update;
        _CurrentAudio?.Stop(FadeSeconds);
    }

    /// <param name="isUrgent">Replaces the waiting lines, behind which it would come too late, but no warning that goes first.</param>
    public void AddVoiceToQueue(string name, bool isUrgent = false)
    {
        if (name.Length == 0 || (_VoiceStopped && !_ForcedVoices.Contains(name)))
            return;
        var line = _VoiceConfigService.GetVoiceConfig(name);
        if (Now < _GroupSilentUntil.GetValueOrDefault(line.Group))
            return;
        if (isUrgent)
        {
            Discard(line.GoesFirst ? _ => true : waiting => !waiting.GoesFirst);
            _SilentUntil = 0;
        }

        int ahead = _VoiceQueue.Count + (_CurrentCountsAsWaiting ? 1 : 0);
        if (ahead > line.MaxOrder && !line.GoesFirst)
            return;

        if (line.Group.Length > 0)
            _GroupSilentUntil[line.Group] = Now + line.GroupsCooldown;
        int place = line.GoesFirst ? _VoiceQueue.Count(waiting => waiting.GoesFirst) : _VoiceQueue.Count;
        _VoiceQueue.Insert(place, line);
    }

    /// <summary>Lines wait while something else is to be heard. The one being spoken finishes.</summary>
    public void KeepSilent(float seconds) => _SilentUntil = Math.Max(_SilentUntil, Now + seconds);

    /// <summary>From now on only the last lines of a battle are spoken, including those that already wait.</summary>
    public void StopVoices()
    {
        Discard(line => !_ForcedVoices.Contains(line.VoiceId));
        _VoiceStopped = true;
    }

    /// <summary>Lets the line that is being spoken finish.</summary>
    void Discard(Predicate<VoiceConfig> waiting)
    {
        _VoiceQueue.RemoveAll(waiting);
        _CurrentCountsAsWaiting = false;
    }

    void Update()
    {
        if (_CurrentAudio is { IsPlaying: false })
        {
            _CurrentAudio = null;
            _CurrentCountsAsWaiting = false;
            KeepSilent(_VoiceConfigService.GetTimeout());
        }

        // On the way out of a battle a new line would be cut off after a few words.
        if (_CompositionRoot.SwitchInProgress)
            return;

        while (_CurrentAudio is null && Now >= _SilentUntil && _VoiceQueue is [var line, ..])
        {
            _VoiceQueue.RemoveAt(0);
            _CurrentAudio = _AudioService.PlaySound2D(line.VoiceId);
            _CurrentAudio?.IsWarning = line.IsWarning;
            _CurrentCountsAsWaiting = _CurrentAudio is not null;
        }
    }
}
