using System.Runtime.InteropServices;

namespace Vantor.Drawing;

/// <summary>Values for shaders by name. A draw takes each from the renderer, else from the material, else from the globals.</summary>
public class ShaderValues
{
    readonly Dictionary<int, ShaderValue> _Values = [];

    public void Set(ShaderId id, float value) => Set(id, [value]);
    public void Set(ShaderId id, Vector2 value) => Set(id, [value.X, value.Y]);
    public void Set(ShaderId id, Vector3 value) => Set(id, [value.X, value.Y, value.Z]);
    public void Set(ShaderId id, Vector4 value) => Set(id, [value.X, value.Y, value.Z, value.W]);
    public void Set(ShaderId id, Color value) => Set(id, [value.R, value.G, value.B, value.A]);
    public void Set(ShaderId id, Matrix4x4 value) => Set(id, MemoryMarshal.Cast<Matrix4x4, float>([value]));
    public void Set(ShaderId id, ReadOnlySpan<Vector4> values) => Set(id, MemoryMarshal.Cast<Vector4, float>(values));
    public void Set(ShaderId id, ReadOnlySpan<float> values) => Slot(id).Write(values);

    /// <summary>A shader reads white from a texture that is not set.</summary>
    public void Set(ShaderId id, Texture? texture) => Slot(id).Texture = texture;

    [UnusedByGame]
    public bool IsSet(ShaderId id) => _Values.ContainsKey(id.Number);

    public void Remove(ShaderId id) => _Values.Remove(id.Number);

    /// <summary>Like the other getters, gives zero for what was never set here.</summary>
    public float GetFloat(ShaderId id) => GetVector(id).X;
    public Vector4 GetVector(ShaderId id) => Find(id) is { } value ? new Vector4(value.Numbers) : default;

    [UnusedByGame]
    public Texture? GetTexture(ShaderId id) => Find(id)?.Texture;

    public void CopyFrom(ShaderValues other)
    {
        foreach (var (number, value) in other._Values)
            _Values[number] = value.Copy();
    }

    internal ShaderValue? Find(ShaderId id) => _Values.GetValueOrDefault(id.Number);

    /// <summary>Called the first time that a name is set.</summary>
    private protected virtual void OnNewName(ShaderId id) { }

    ShaderValue Slot(ShaderId id)
    {
        if (Find(id) is { } value)
            return value;
        OnNewName(id);
        return _Values[id.Number] = new ShaderValue();
    }
}

/// <summary>Numbers or a texture. The version lets a program skip what it already holds.</summary>
sealed class ShaderValue
{
    /// <summary>Never shorter than a matrix, so that a value of too small a type reads as zeros.</summary>
    public float[] Numbers { get; private set; } = new float[16];
    public int Count { get; private set; }
    public int Version { get; private set; }
    public Texture? Texture { get; set; }

    public void Write(ReadOnlySpan<float> numbers)
    {
        if (numbers.SequenceEqual(Numbers.AsSpan(0, Count)))
            return;
        if (numbers.Length > Numbers.Length)
            Numbers = new float[numbers.Length];
        Array.Clear(Numbers);
        numbers.CopyTo(Numbers);
        Count = numbers.Length;
        Version++;
    }

    public ShaderValue Copy() => new() { Numbers = [.. Numbers], Count = Count, Texture = Texture };
}
