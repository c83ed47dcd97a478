using System.Collections.Concurrent;

namespace Vantor.Drawing;

/// <summary>
/// The name of a shader value. A string can be used instead anywhere; keep the id where the value is set many times a frame.
/// </summary>
public sealed class ShaderId
{
    static readonly ConcurrentDictionary<string, ShaderId> _Known = new();
    static int _Count;

    ShaderId(string name) => (Name, Number) = (name, Interlocked.Increment(ref _Count));

    public string Name { get; }
    internal int Number { get; }

    public static implicit operator ShaderId(string name) => _Known.GetOrAdd(name, static name => new ShaderId(name));

    public override string ToString() => Name;
}
