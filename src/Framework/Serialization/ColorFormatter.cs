/*
 * Writes a colour as a MessagePack array of its channels in index order and reads them back in
 * that order. MessagePackFormat registers it ahead of the standard resolver.
 */
using MessagePack;
using MessagePack.Formatters;

namespace Quill.Serialization;

/// <summary>A colour as four floats. The package supports vectors and quaternions itself.</summary>
public sealed class ColorFormatter : IMessagePackFormatter<Color>
{
    const int Channels = 4;

    public void Serialize(ref MessagePackWriter writer, Color value, MessagePackSerializerOptions options)
    {
        writer.WriteArrayHeader(Channels);
        for (var channel = 0; channel < Channels; channel++)
            writer.Write(value.Rgba[channel]);
    }

    /// <summary>
    /// The header is checked before a channel is read, so an array of three or five throws.
    /// </summary>
    public Color Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options) => reader.ReadArrayHeader() == Channels
        ? new Color(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle())
        : throw new MessagePackSerializationException("A colour has four channels.");
}
