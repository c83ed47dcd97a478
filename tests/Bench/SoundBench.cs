using System.Runtime.InteropServices;
using Vantor.Sound;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>
/// Records a whole battle as the player would hear it. A second recording of the same battle, in which the announcer is almost silent but
/// still lowers the rest, shows how far the warnings stand out from the fight.
/// </summary>
[Bench("sound")]
public sealed class SoundBench : Benchmark
{
    const string File = "artifacts/battle.wav";
    const float Whisper = 1e-4f;

    public override string Usage => "  --seed S           the battle (5)";

    public override void Run(Report report)
    {
        var battle = new WholeBattle(Switches.Number<long>("--seed") ?? 5);
        var (mix, warnings) = Record(battle, voiceVolume: 1);
        var (fight, _) = Record(battle, Whisper);
        Save(mix);

        List<double> leads = [];
        foreach (var (from, to) in warnings)
        {
            double voice = Decibels(Enumerable.Range(from, to - from).Select(index => mix[index] - fight[index]));
            leads.Add(voice - Decibels(fight[from..to]));
        }

        Console.WriteLine($"  {File}: {mix.Count / 2 / SoundClip.Rate} s");
        report.Figure("highest peak", 20 * Math.Log10(mix.Max(MathF.Abs)), "dB", atMost: -2.4);
        report.Figure("mean level", Decibels(mix), "dB", atMost: null);
        report.Figure("warnings spoken", leads.Count, "", atLeast: 1);
        report.Figure("the faintest warning above all else", leads.DefaultIfEmpty().Min(), "dB", atLeast: 0);
    }

    static (List<float> Samples, List<(int From, int To)> Warnings) Record(WholeBattle battle, float voiceVolume)
    {
        List<float> samples = [];
        Dictionary<PlayingSound, (int From, int To)> warnings = [];
        (battle with { Prepare = Listen }).Play();

        // Of a line that the end of the battle cuts off, the start alone would be measured.
        return (samples, [.. warnings.Values.Where(line => line.To < samples.Count)]);

        void Listen(App app)
        {
            app.Sound.SetVolume(SoundGroup.Voice, voiceVolume);
            app.Sound.Recorder = stretch =>
            {
                int from = samples.Count;
                samples.AddRange(stretch);
                foreach (var line in app.Sound.Playing.Where(sound => sound.IsWarning))
                    warnings[line] = (warnings.TryGetValue(line, out var heard) ? heard.From : from, samples.Count);
            };
        }
    }

    static double Decibels(IEnumerable<float> samples) => 10 * Math.Log10(samples.Average(sample => (double)sample * sample));

    /// <summary>Two channels of 32-bit floats.</summary>
    static void Save(List<float> samples)
    {
        const int FrameBytes = 2 * sizeof(float), HeaderBytes = 36, FormatBytes = 16;
        const short Floats = 3, Channels = 2, Bits = 32;
        var data = MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(samples));
        using var file = new BinaryWriter(System.IO.File.Create(File));
        file.Write("RIFF"u8);
        file.Write(HeaderBytes + data.Length);
        file.Write("WAVEfmt "u8);
        file.Write(FormatBytes);
        file.Write(Floats);
        file.Write(Channels);
        file.Write(SoundClip.Rate);
        file.Write(SoundClip.Rate * FrameBytes);
        file.Write((short)FrameBytes);
        file.Write(Bits);
        file.Write("data"u8);
        file.Write(data.Length);
        file.Write(data);
    }
}
