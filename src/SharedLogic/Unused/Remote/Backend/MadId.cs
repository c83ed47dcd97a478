using MessagePack.Formatters;

namespace TamberLib.Remote.Backend;

/// <summary>How ids are spelt: plainly, or scrambled so that they do not look like a count.</summary>
[UnusedByGame]
public enum MadIdMode { Default, Mixed }

/// <summary>A number with a spelling like "K3F-09Z", easy to read out or type.</summary>
/// <remarks>The serializer sees no members in this record, so its number is sent only through <see cref="MadIdFormatter"/>.</remarks>
[MessagePackObject]
[UnusedByGame]
public readonly record struct MadId
{
    public const int MaxDigits = 6;

    const string Alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const int Radix = 36, HyphenAt = 3;

    static readonly int[] _MixedOffsets = [17, 5, 29, 11, 23, 7];

    readonly uint _Data;

    public MadId(uint value) => _Data = value;

    /// <summary>Accepts upper and lower case, with or without the hyphen.</summary>
    public MadId(string text)
    {
        string digits = text.ToUpperInvariant();
        if (digits.Length == MaxDigits + 1 && digits[HyphenAt] == '-')
            digits = digits.Remove(HyphenAt, 1);
        if (digits.Length != MaxDigits)
            throw new FormatException("Unsupported format");
        if (digits.AsSpan().LastIndexOfAnyExcept(Alphabet) is >= 0 and var wrong)
            throw new FormatException($"Unsupported symbol at {wrong} in : '{digits}'");

        for (var place = 0; place < MaxDigits; place++)
            _Data = _Data * Radix + (uint)((Alphabet.IndexOf(digits[place]) - OffsetAt(place) + Radix) % Radix);
    }

    public static MadId Zero => default;
    public static MadId MinValue => default;
    public static MadId MaxValue => new(2_176_782_335);

    /// <summary>Applies to the whole process; programs that exchange ids must use the same mode.</summary>
    public static MadIdMode Mode { get; set; }

    public static implicit operator uint(MadId id) => id._Data;

    public static explicit operator string(MadId id) => id.ToString();

    public static bool TryParse(string? val, out MadId id)
    {
        try
        {
            id = new MadId(val ?? "");
            return true;
        }
        catch (FormatException)
        {
            id = default;
            return false;
        }
    }

    public override string ToString()
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(_Data, MaxValue._Data);
        var digits = new char[MaxDigits];
        uint rest = _Data;
        for (int place = MaxDigits - 1; place >= 0; place--)
        {
            digits[place] = Alphabet[((int)(rest % Radix) + OffsetAt(place)) % Radix];
            rest /= Radix;
        }

        return new string(digits).Insert(HyphenAt, "-");
    }

    static int OffsetAt(int place) => Mode == MadIdMode.Default ? 0 : _MixedOffsets[place];
}

/// <summary>Writes an id as a plain number.</summary>
[ExcludeFormatterFromSourceGeneratedResolver]
[UnusedByGame]
public sealed class MadIdFormatter : IMessagePackFormatter<MadId>
{
    public static readonly MadIdFormatter Instance = new();

    public void Serialize(ref MessagePackWriter writer, MadId value, MessagePackSerializerOptions options) => writer.Write((uint)value);

    public MadId Deserialize(ref MessagePackReader reader, MessagePackSerializerOptions options) => new(reader.ReadUInt32());
}
