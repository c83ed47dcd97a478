using static System.Math;

namespace Zeph.SoundMaker;

/// <summary>What can be measured about a sound.</summary>
/// <param name="Peak">In decibels.</param>
/// <param name="Crest">How far the peak stands out from the average, in decibels.</param>
/// <param name="Attack">The milliseconds from a tenth of the loudest moment to nine tenths.</param>
/// <param name="Fall20">The seconds to fall by 20 decibels.</param>
/// <param name="Centre">The middle of the spectrum, in hertz: how bright it is.</param>
/// <param name="Seam">The jump where a loop starts again, relative to the usual steps in this sound. 1 or less is inaudible.</param>
/// <param name="Bands">The share, in decibels, of the band up to each of <see cref="BandEnds"/>.</param>
public sealed record Measure(double Peak, double Crest, double Attack, double Fall20, double Centre, double Seam, double[] Bands)
{
    /// <summary>In hertz; the last band contains all the rest.</summary>
    public static readonly double[] BandEnds = [80, 250, 800, 2500, 7000, double.MaxValue];

    const double Silence = 1e-12;

    public static Measure Of(float[][] channels)
    {
        float[] mono = channels.Length > 1 ? channels[0].Copy().Add(channels[1]).Gain(0.5) : channels[0];
        double peak = channels.Max(channel => channel.Peak());
        double rms = Sqrt(channels.Average(channel => channel.Rms() * channel.Rms()));
        var (attack, fall20) = ShapeOf(mono);
        var (centre, bands) = SpectrumOf(mono);
        return new Measure(20 * Log10(peak), 20 * Log10(peak / rms), attack, fall20, centre, channels.Max(SeamOf), bands);
    }

    /// <summary>In LUFS: the gated average of a continuous sound, or the loudest 400 ms of a short one.</summary>
    public static double Loudness(float[][] channels, bool goesOn)
    {
        int window = Blocks.Count(0.4), hop = window / 4, length = channels[0].Length;
        float[][] weighed = Array.ConvertAll(channels, Weigh);
        var powers = new List<double>();
        for (int at = 0; at == 0 || at + window <= length; at += hop)
        {
            double sum = 0;
            foreach (float[] channel in weighed)
            {
                for (int i = at; i < Min(length, at + window); i++)
                    sum += channel[i] * channel[i];
            }

            powers.Add(sum / window);
        }

        if (!goesOn)
            return InLufs(powers.Max());
        var heard = powers.Where(power => InLufs(power) > -70).DefaultIfEmpty(Silence).ToList();
        double gate = InLufs(heard.Average()) - 10;
        return InLufs(heard.Where(power => InLufs(power) > gate).DefaultIfEmpty(Silence).Average());
    }

    static double InLufs(double power) => -0.691 + 10 * Log10(Max(Silence, power));

    /// <summary>Weighs frequencies as the ear does: about 4 dB more above 1.5 kHz.</summary>
    static float[] Weigh(float[] channel)
    {
        var heard = channel.Copy().Hp(38, 0.5);
        return heard.Add(heard.Copy().Hp(1500, 0.707), 0, 0.585);
    }

    static (double Attack, double Fall20) ShapeOf(float[] sound)
    {
        double[] levels = LevelsOf(sound);
        int top = Array.IndexOf(levels, levels.Max());
        int risen = top;
        while (risen > 0 && levels[risen - 1] > 0.9 * levels[top])
            risen--;
        int rising = risen;
        while (rising > 0 && levels[rising] > 0.1 * levels[top])
            rising--;
        int fallen = levels.Length - 1;
        while (fallen > top && levels[fallen] < 0.1 * levels[top])
            fallen--;
        return (risen - rising, (fallen - top) / 1000.0);
    }

    /// <summary>The level of each millisecond, smoothed over five.</summary>
    static double[] LevelsOf(float[] sound)
    {
        int millisecond = Blocks.Count(0.001);
        var levels = new double[Max(1, sound.Length / millisecond)];
        for (int i = 0; i < levels.Length; i++)
            levels[i] = sound[(i * millisecond)..((i + 1) * millisecond)].Rms();
        return [.. levels.Select((_, i) => levels[Max(0, i - 2)..Min(levels.Length, i + 3)].Average())];
    }

    static (double Centre, double[] Bands) SpectrumOf(float[] sound)
    {
        const int Window = 4096;
        double total = 0, moment = 0;
        var bands = new double[BandEnds.Length];
        for (int at = 0; at == 0 || at + Window <= sound.Length; at += Window)
        {
            double[] re = new double[Window], im = new double[Window];
            for (int i = 0; i < Window && at + i < sound.Length; i++)
                re[i] = sound[at + i] * (0.5 - 0.5 * Cos(2 * PI * i / Window));
            Fft.Run(re, im, back: false);
            for (int i = 1; i < Window / 2; i++)
            {
                double power = re[i] * re[i] + im[i] * im[i];
                moment += power * i;
                total += power;
                bands[Array.FindIndex(BandEnds, end => i * (double)Blocks.Rate / Window < end)] += power;
            }
        }

        total = Max(total, Silence);
        return (moment / total * Blocks.Rate / Window, [.. bands.Select(power => 10 * Log10(power / total + 1e-9))]);
    }

    static double SeamOf(float[] channel)
    {
        int end = channel.Length;
        var bends = new List<double>();
        for (int i = 2; i < end; i += 3)
            bends.Add(Abs(channel[i] - 2 * channel[i - 1] + channel[i - 2]));
        bends.Sort();
        double usual = bends[(int)(bends.Count * 0.998)] + 1e-5;
        double last = Abs(channel[0] - 2 * channel[end - 1] + channel[end - 2]);
        double first = Abs(channel[1] - 2 * channel[0] + channel[end - 1]);
        return Max(last, first) / usual;
    }
}
