using System.Text.Json.Serialization;

namespace Quill.Serialization;

/// <summary>A decimal that is stored exactly, as its four 32-bit words.</summary>
[UnusedByGame]
public sealed class SerializableDecimal
{
    [JsonIgnore] public decimal Value { get; set; }

    /// <summary>An array that does not have four words leaves the value unchanged.</summary>
    public int[]? Data
    {
        get => decimal.GetBits(Value);
        set => Value = value is { Length: 4 } ? new decimal(value) : Value;
    }
}
