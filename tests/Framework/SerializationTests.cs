/*
 * Checks four formats by round trips and by bytes that must be refused: MessagePack with packing
 * of longer payloads, JSON that names derived classes, loose JSON converters for tables, and
 * binary records. The small classes at the end are the data for the JSON and record tests.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Text;
using System.Text.Json;
using MessagePack;
using Quill.Serialization;
using TamberLib.Serialization;

namespace Quill;

public class SerializationTests
{
    [Theory]
    [InlineData(63, false)]
    [InlineData(64, true)]
    [InlineData(5000, true)]
    public void Payloads_from_64_bytes_on_are_packed_behind_a_32_bit_header(int plainBytes, bool packed)
    {
        // MessagePack puts two bytes before a text of 32 to 255 bytes and three before one of up
        // to 65535. Taking them off makes the plain payload exactly plainBytes long: 62 letters
        // give 64 bytes, 4997 give 5000.
        var text = new string('x', plainBytes - (plainBytes < 256 ? 2 : 3));
        var bytes = SerializationExtensions.SerializeNonGeneric(typeof(string), text);

        Assert.Equal(text, SerializationExtensions.DeserializeNonGeneric(typeof(string), bytes));
        Assert.Equal(packed, bytes is [0xC9, _, _, _, _, 99, 0xD2, ..]);
        if (!packed)
            return;
        // The first length counts what follows the six leading bytes: marker, four length bytes
        // and type. The size before packing comes behind a marker of its own, at offset 7.
        Assert.Equal(bytes.Length - 6, BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(1)));
        Assert.Equal(plainBytes, BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(7)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("C9")]
    [InlineData("C9FFFFFFFF63")]
    [InlineData("C90000000763D27FFFFF000000")]
    [InlineData("C90000000763D2FFFFFFFF0000")]
    [InlineData("C90000000763CF7FFFFFFFFFFFFFFF")]
    [InlineData("92C70562D27FFFFF00C40100")]
    public void Hostile_bytes_are_refused_without_a_large_allocation(string hex)
    {
        // The counter covers the current thread alone, so tests running beside this one don't
        // disturb the measurement.
        var before = GC.GetAllocatedBytesForCurrentThread();

        Assert.Throws<MessagePackSerializationException>(() =>
            SerializationExtensions.DeserializeNonGeneric(typeof(string), Convert.FromHexString(hex)));
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < SerializationExtensions.MaxUnpackedBytes);
    }

    [Fact]
    public void Text_names_derived_classes_but_creates_only_those_allowed()
    {
        var serializer = new TextJsonSerializer([typeof(Cruiser)]);
        var bytes = serializer.Serialize<Vessel>(new Cruiser(8));
        // Raft is a real class derived from Vessel, so it is refused for being absent from the
        // serializer's list and not for being unknown.
        var forged = Encoding.UTF8.GetBytes($$"""{"$type": "{{typeof(Raft).FullName}}"}""");

        Assert.Equal(new Cruiser(8), serializer.Deserialize<Vessel>(bytes));
        Assert.Throws<JsonException>(() => serializer.Deserialize<Vessel>(forged));
    }

    [Fact]
    public void Definition_tables_may_be_loose_about_arrays_and_texts()
    {
        var options = new JsonSerializerOptions { Converters = { new ArrayConverter<float>(), new StringConverter() } };

        // An array of one number is written as the bare number, and reading turns it back into an
        // array. The text converter likewise reads 12 as "12" and null as "".
        Assert.Equal("[[],1,[2,3]]", JsonSerializer.Serialize<float[][]>([[], [1], [2, 3]], options));
        Assert.Equal([[], [1], [2, 3]], JsonSerializer.Deserialize<float[][]>("[[],1,[2,3]]", options)!);
        Assert.Equal(["12", "", "x"], JsonSerializer.Deserialize<string[]>("""[12, null, "x"]""", options)!);
    }

    [Theory]
    [InlineData("-1.10")]
    [InlineData("79228162514264337593543950335")]
    [InlineData("0.0000000000000000000000000001")]
    public void A_record_keeps_every_digit_of_a_decimal(string digits)
    {
        // The nested initializer sets Value on the Gold that the record already created; it
        // assigns no new object.
        var price = new Price { Gold = { Value = decimal.Parse(digits, CultureInfo.InvariantCulture) } };
        var bytes = BinaryObjectSerializer.Serialize(price);

        // Comparing texts also checks the scale: as decimals, -1.10 and -1.1 are equal.
        Assert.Equal(digits, BinaryObjectSerializer.Deserialize<Price>(bytes).Gold.Value.ToString(CultureInfo.InvariantCulture));
        Assert.Throws<InvalidCastException>(() => BinaryObjectSerializer.Deserialize<Vessel>(bytes));
    }

    [ContentKind]
    public sealed class Price
    {
        public SerializableDecimal Gold { get; init; } = new();
    }

    record Vessel;

    sealed record Cruiser(int Guns) : Vessel;

    sealed record Raft : Vessel;
}
