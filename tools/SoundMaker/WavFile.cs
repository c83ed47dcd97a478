using static System.Math;

namespace Zeph.SoundMaker;

/// <summary>Sounds as files of 16 bits.</summary>
static class WavFile
{
    const int FirstChunk = 12, ChunkHead = 8, BytesPerSample = sizeof(short);

    public static void Write(string path, float[][] channels)
    {
        int length = channels[0].Length, dataBytes = length * channels.Length * BytesPerSample;
        using var file = new BinaryWriter(File.Create(path));
        file.Write("RIFF"u8);
        file.Write(36 + dataBytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)channels.Length);
        file.Write(Blocks.Rate);
        file.Write(Blocks.Rate * channels.Length * BytesPerSample);
        file.Write((short)(channels.Length * BytesPerSample));
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(dataBytes);

        // A little noise (dither), so that quiet tails fade out smoothly.
        var dither = new Rng(7);
        for (int i = 0; i < length; i++)
        {
            foreach (float[] channel in channels)
                file.Write((short)Clamp(Round(channel[i] * 32767 + (dither.Uni() - dither.Uni())), -32768, 32767));
        }
    }

    /// <summary>The channels, converted to our own sample rate.</summary>
    public static float[][] Read(string path)
    {
        byte[] bytes = File.ReadAllBytes(path);
        int count = 1, bits = 16, rate = 0;
        float[][]? channels = null;
        int at = FirstChunk;
        while (at + ChunkHead <= bytes.Length)
        {
            string name = System.Text.Encoding.ASCII.GetString(bytes, at, 4);
            int length = BitConverter.ToInt32(bytes, at + 4);
            at += ChunkHead;
            if (name == "fmt ")
            {
                count = BitConverter.ToInt16(bytes, at + 2);
                rate = BitConverter.ToInt32(bytes, at + 4);
                bits = BitConverter.ToInt16(bytes, at + 14);
            }
            else if (name == "data")
            {
                // A program that writes to a pipe does not know the length beforehand.
                if (length < 0 || at + length > bytes.Length)
                    length = bytes.Length - at;
                channels = Samples(bytes.AsSpan(at, length), count);
            }

            at += length + (length & 1);
        }

        if (channels is null || bits != 16)
            throw new InvalidDataException($"{path} is not a 16-bit sound.");
        return rate == Blocks.Rate ? channels : Array.ConvertAll(channels, channel => AtOurRate(channel, rate));
    }

    static float[][] Samples(ReadOnlySpan<byte> data, int count)
    {
        var channels = new float[count][];
        for (int c = 0; c < count; c++)
        {
            channels[c] = new float[data.Length / (BytesPerSample * count)];
            for (int i = 0; i < channels[c].Length; i++)
                channels[c][i] = BitConverter.ToInt16(data[((i * count + c) * BytesPerSample)..]) / 32768f;
        }

        return channels;
    }

    static float[] AtOurRate(float[] channel, int rate) =>
        channel.Lp(Min(rate * 0.46, 18000)).Speed(_ => (double)rate / Blocks.Rate, (double)channel.Length / rate);
}
