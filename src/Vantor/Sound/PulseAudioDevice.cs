using System.Diagnostics;
using System.Runtime.InteropServices;
using static SDL.SDL3;
using static SDL.SDL_ThreadPriority;

namespace Vantor.Sound;

/// <summary>
/// Plays a mixer through PulseAudio, or PipeWire in its place, which nearly every Linux desktop has. The server takes the sound to the
/// device that the player chooses, and a thread connects again whenever the line is lost. SDL would do neither after a restart of the
/// server, and crashes when the server has no device left.
/// </summary>
sealed partial class PulseAudioDevice : IDisposable
{
    const string Library = "libpulse-simple.so.0";
    const int Playback = 1, Floats = 5, Channels = 2;
    const int FramesAtOnce = SoundClip.Rate / 100, FramesAhead = SoundClip.Rate / 20;

    static readonly TimeSpan _BetweenTries = TimeSpan.FromSeconds(1), _MaxWait = TimeSpan.FromSeconds(1);
    static readonly TimeSpan _PatienceAtTheEnd = TimeSpan.FromSeconds(1);

    readonly Mixer _Mixer;
    readonly ManualResetEventSlim _IsOver = new();
    readonly Thread _Thread;

    PulseAudioDevice(Mixer mixer)
    {
        _Mixer = mixer;
        _Thread = new Thread(Run) { IsBackground = true, Name = "Sound" };
        _Thread.Start();
    }

    static bool HasServer => Environment.GetEnvironmentVariable("PULSE_SERVER") is { Length: > 0 }
        || Path.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/", "pulse/native"));

    /// <summary>Starts to play through the sound server; null when the machine has none.</summary>
    public static PulseAudioDevice? Open(Mixer mixer) =>
        OperatingSystem.IsLinux() && HasServer && NativeLibrary.TryLoad(Library, out _) ? new PulseAudioDevice(mixer) : null;

    /// <summary>Waits for a limited time, since a server that hangs holds up the thread.</summary>
    public void Dispose()
    {
        _IsOver.Set();
        _Thread.Join(_PatienceAtTheEnd);
    }

    void Run()
    {
        SDL_SetCurrentThreadPriority(SDL_THREAD_PRIORITY_TIME_CRITICAL);
        var format = new Format { Samples = Floats, Rate = SoundClip.Rate, Channels = Channels };
        var buffer = new Buffer { Most = -1, Wanted = FramesAhead * Channels * sizeof(float), First = -1, Least = -1, Recorded = -1 };
        do
        {
            nint line = Connect(null, SystemMessage.Title, Playback, null, SystemMessage.Title, format, 0, buffer, 0);

            // Otherwise every sound of a silent time would now be heard at once.
            _Mixer.DropMissed();
            if (line != 0)
            {
                Play(line);
                Disconnect(line);
            }
        }
        while (!_IsOver.Wait(_BetweenTries));
    }

    /// <summary>Returns when the line is lost, or was blocked for long.</summary>
    void Play(nint line)
    {
        float[] samples = new float[FramesAtOnce * Channels];
        long start;
        do
        {
            start = Stopwatch.GetTimestamp();
            _Mixer.Fill(samples);
        }
        while (!_IsOver.IsSet && Write(line, samples, samples.Length * sizeof(float), 0) >= 0
            && Stopwatch.GetElapsedTime(start) < _MaxWait);
    }

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Connect(
        string? server, string program, int direction, string? device, string stream, in Format format, nint places, in Buffer buffer,
        nint error);

    [LibraryImport(Library, EntryPoint = "pa_simple_write")]
    private static partial int Write(nint line, float[] samples, nint bytes, nint error);

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    private static partial void Disconnect(nint line);

    struct Format
    {
        public int Samples;
        public int Rate;
        public byte Channels;
    }

    /// <summary>In bytes; -1 leaves a number to the server.</summary>
    struct Buffer
    {
        public int Most, Wanted, First, Least, Recorded;
    }
}
