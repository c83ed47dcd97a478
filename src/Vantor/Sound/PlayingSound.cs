using System.Diagnostics.CodeAnalysis;

namespace Vantor.Sound;

/// <summary>A sound from its start to its end. It keeps time by the real clock, so it behaves the same without a device.</summary>
public sealed class PlayingSound
{
    /// <summary>How long muting and unmuting take.</summary>
    internal const float MuteSeconds = 1;

    const float MaxPan = 0.8f, CrowdFadeSeconds = 0.3f;

    float _Fade, _FadeGoal, _FadePerSecond, _Unmuted, _Room;
    bool _StopsWhenFaded;

    internal PlayingSound(SoundInfo info) => Begin(info);

    /// <summary>The sound ran out, was stopped or had to make room for others.</summary>
    public event Action? Ended;

    public SoundInfo Info { get; private set; }
    public bool IsPlaying { get; private set; }

    /// <summary>At first the volume in the table of sounds.</summary>
    public float Volume { get; set; }

    /// <summary>For a voice: everything else is lowered further than under other voices.</summary>
    public bool IsWarning { get; set; }

    /// <summary>A muted sound runs on unheard.</summary>
    public bool IsMuted { get; set; }

    /// <summary>1 is as recorded, 2 an octave higher and twice as fast.</summary>
    public float Pitch { get; set => field = Maths.Clamp(value, 0.05f, 8); }

    /// <summary>Null for a sound without a place.</summary>
    public Vector3? Position { get; set; }

    /// <summary>The distance in metres from which the sound is silent.</summary>
    public float Far { get; set; }

    /// <summary>
    /// The object that the sound moves with. When it is destroyed, a loop fades out and any other sound stays where it was.
    /// </summary>
    public Transform? Following { get; set; }

    /// <summary>Seconds left before the sound starts.</summary>
    public float Delay { get; set; }

    /// <summary>How far the sound has got in its file. A loop keeps counting, and one with a place starts at a random point.</summary>
    public double Seconds { get; internal set; }

    /// <summary>What reaches the left and the right ear, as of the last frame.</summary>
    public Vector2 Gain { get; private set; }

    /// <summary>How much would be missing without this sound. One that is fading out matters little.</summary>
    internal float Weight => Gain.Length() * (Info.Loops ? 1 : 1 - (float)Math.Min(Seconds / Info.Seconds, 1));

    /// <summary>Whether louder sounds leave no room for this one in the current frame.</summary>
    internal bool IsCrowdedOut { get; set; }

    internal Voice? Voice { get; set; }

    /// <summary>Whether the sound's owner will not touch it again.</summary>
    internal bool IsReleased { get; set; }

    /// <summary>Whether the sound has ended and its player has dropped it.</summary>
    internal bool IsSpent { get; set; }

    /// <summary>Fades a factor on its volume, which starts at 1.</summary>
    public void FadeTo(float factor, float seconds)
    {
        _FadeGoal = factor;
        _FadePerSecond = Math.Abs(factor - _Fade) / Math.Max(seconds, 1e-6f);
        _StopsWhenFaded = false;
        if (seconds <= 0)
            _Fade = factor;
    }

    public PlayingSound FadeIn(float seconds)
    {
        _Fade = 0;
        FadeTo(1, seconds);
        return this;
    }

    public void Stop(float fadeSeconds = 0)
    {
        if (fadeSeconds > 0)
        {
            FadeTo(0, fadeSeconds);
            _StopsWhenFaded = true;
            return;
        }

        Voice?.IsStopped = true;
        End();
    }

    /// <summary>Starts the sound, or restarts the object as a new sound with nothing left of the previous one.</summary>
    [MemberNotNull(nameof(Info))]
    internal void Begin(SoundInfo info)
    {
        Info = info;
        Volume = info.Volume;
        Far = info.Far;
        Pitch = 1;
        _Fade = _FadeGoal = _Unmuted = _Room = 1;
        _FadePerSecond = 0;
        _StopsWhenFaded = false;
        IsPlaying = true;
        IsReleased = IsSpent = IsWarning = IsMuted = IsCrowdedOut = false;
        Position = null;
        Following = null;
        Voice = null;
        Ended = null;
        Delay = 0;
        Seconds = 0;
        Gain = Vector2.Zero;
    }

    internal void Advance(float seconds)
    {
        _Room = Maths.MoveTowards(_Room, IsCrowdedOut ? 0 : 1, seconds / CrowdFadeSeconds);
        Gain *= _Room;
        Voice?.Gain = Gain;
        Voice?.Pitch = Pitch;
        if (Following.IsAlive())
            Position = Following.Position;
        else if (Following is not null && Info.Loops && !_StopsWhenFaded)
            Stop(0.2f);

        Seconds += Math.Max(seconds - Delay, 0) * Pitch;
        Delay = Math.Max(Delay - seconds, 0);
        _Fade = Maths.MoveTowards(_Fade, _FadeGoal, _FadePerSecond * seconds);
        _Unmuted = Maths.MoveTowards(_Unmuted, IsMuted ? 0 : 1, seconds / MuteSeconds);
        if (_StopsWhenFaded && _Fade <= 0)
            Stop();
        else if (!Info.Loops && Seconds >= Info.Seconds)
            End();
    }

    internal void UpdateGain(float groupGain, Vector3 listener, Vector3 listenerRight)
    {
        IsCrowdedOut = false;
        Gain = new Vector2(Volume * _Fade * _Unmuted * groupGain);
        if (Position - listener is { } offset)
        {
            float reach = Maths.Square(1 - Maths.InverseLerp(Math.Min(Info.Near, Far / 2), Far, offset.Length()));
            float side = MaxPan * Vector3.Dot(offset.Normalized(), listenerRight);
            Gain *= reach * Vector2.SquareRoot(new Vector2(1 - side, 1 + side));
        }
    }

    void End()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        Ended.RaiseEach();

        // Through these, a sound that someone still holds, or that waits for reuse, would keep a whole past battle in memory.
        Following = null;
        Ended = null;
    }
}
