using System.Collections.Concurrent;

namespace VantorDI;

/// <summary>The key of a registration. A named key never falls back to the unnamed one.</summary>
public readonly record struct ContainerKey(Type Type, string? Name = null)
{
    static readonly ConcurrentDictionary<ContainerKey, int> _Slots = new();
    static int _LastSlot = -1;

    /// <summary>A small number for this key, the same in every container, so that filling a field needs no hashing.</summary>
    internal int Slot() => _Slots.GetOrAdd(this, static _ => Interlocked.Increment(ref _LastSlot));
}

sealed class Registration(ContainerKey key, IProviderWrapper provider)
{
    public ContainerKey Key { get; } = key;
    public int Slot { get; } = key.Slot();
    public IProviderWrapper Provider { get; } = provider;

    /// <summary>The last object that this container has checked for later release, so that it is not checked again.</summary>
    public object? LastChecked { get; set; }
}
