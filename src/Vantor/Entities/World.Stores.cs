using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Vantor.Entities;

public sealed partial class World
{
    Store?[] _StoresByType = [];
    readonly List<Store> _StoresInUse = [];

    /// <summary>
    /// For each entity, one bit for every store that it is in, so that destroying and copying need not check hundreds of stores.
    /// </summary>
    ulong[] _Kinds = [];
    int _KindWords = 1;

    /// <summary>Changes whenever an entity may have stopped matching some query; walks check again only then.</summary>
    internal int Revision;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Store StoreOf<T>()
    {
        var stores = _StoresByType;
        var id = ComponentType<T>.Id;
        return (uint)id < (uint)stores.Length && stores[id] is { } store ? store : AddStore(ComponentType<T>.NewStore());
    }

    internal Store StoreOf(ComponentType type) =>
        (uint)type.Id < (uint)_StoresByType.Length && _StoresByType[type.Id] is { } store ? store : AddStore(type.NewStore());

    internal void Enable(Store store, Entity entity, bool on)
    {
        if (!Exists(entity) || !store.Holds(entity.Index))
            throw Missing(entity, store.Type.Type);
        if (store.Disabled.IsSet(entity.Index) != on)
            return;

        Revision++;
        if (on)
        {
            store.Disabled.Unset(entity.Index);
            if (_Visible.IsSet(entity.Index))
                store.Show(entity.Index);
        }
        else
        {
            store.Disabled.Set(entity.Index);
            store.Hide(entity.Index);
        }
    }

    internal void Remove(Store store, Entity entity)
    {
        if (!Exists(entity) || !store.Holds(entity.Index))
            return;

        Detach(store, entity.Index);
        if (_Remains.IsSet(entity.Index) && !StoresOf(entity.Index).MoveNext())
            Free(entity);
    }

    /// <summary>
    /// Null if the entity has no such component. It creates no store, since a loop without calls keeps its values in registers.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Store? StoreHolding<T>(Entity entity)
    {
        var stores = _StoresByType;
        var id = ComponentType<T>.Id;
        return Exists(entity) && (uint)id < (uint)stores.Length && stores[id] is { } store && store.Holds(entity.Index) ? store : null;
    }

    /// <summary>Adds the entity to the store; false for remains, which accept no new components.</summary>
    bool Attach(Store store, Entity entity)
    {
        ThrowIfGone(entity);
        var index = entity.Index;
        if (store.Present.IsSet(index))
            return true;
        if (_Remains.IsSet(index))
            return false;

        store.Present.Set(index);
        _Kinds[index * _KindWords + (store.Ordinal >> 6)] |= 1UL << store.Ordinal;
        if (_Visible.IsSet(index))
            store.Show(index);
        Revision++;
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void Detach(Store store, int index)
    {
        store.Present.Unset(index);
        if (!store.Type.IsTag)
            store.Forget(index);
        if (store.Type.IsEnableable)
            store.Disabled.Unset(index);
        store.Hide(index);
        _Kinds[index * _KindWords + (store.Ordinal >> 6)] &= ~(1UL << store.Ordinal);
        Revision++;
    }

    void CopyComponents(int from, int to)
    {
        foreach (var store in StoresOf(from))
        {
            // A clean-up component belongs to something that was made for this particular entity.
            if (store.Type.IsCleanup)
                continue;

            Attach(store, EntityAt(to));
            if (!store.Type.IsTag)
                store.Copy(from, to, _Map);
            if (store.Disabled.IsSet(from))
                Enable(store, EntityAt(to), false);
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    Store AddStore(Store store)
    {
        int id = store.Type.Id;
        if (id >= _StoresByType.Length)
            Array.Resize(ref _StoresByType, id + 64);
        if (_StoresInUse.Count == _KindWords * 64)
            WidenKinds();

        store.Ordinal = _StoresInUse.Count;
        store.Grow(_Versions.Length);
        _StoresInUse.Add(store);
        return _StoresByType[id] = store;
    }

    void WidenKinds()
    {
        var wider = new ulong[_Versions.Length * (_KindWords + 1)];
        for (var index = 0; index < _UsedNumbers; index++)
            _Kinds.AsSpan(index * _KindWords, _KindWords).CopyTo(wider.AsSpan(index * (_KindWords + 1)));
        _Kinds = wider;
        _KindWords++;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void ThrowIfGone(Entity entity)
    {
        if (!Exists(entity))
            ThrowGone(entity);
    }

    [DoesNotReturn]
    void ThrowGone(Entity entity) => throw new InvalidOperationException($"{entity} does not exist in {Name}.");

    [MethodImpl(MethodImplOptions.NoInlining)]
    InvalidOperationException Missing(Entity entity, Type type) => new(Exists(entity)
        ? $"{NameOf(entity)} in {Name} has no {type.Name}."
        : $"{entity} does not exist in {Name}, so it has no {type.Name}.");

    StoreEnumerator StoresOf(int index) => new(this, index);

    struct StoreEnumerator(World world, int index)
    {
        int _Word = -1;
        ulong _Bits;

        public Store Current { get; private set; } = null!;

        public readonly StoreEnumerator GetEnumerator() => this;

        public bool MoveNext()
        {
            while (_Bits == 0)
            {
                if (++_Word == world._KindWords)
                    return false;
                _Bits = world._Kinds[index * world._KindWords + _Word];
            }

            Current = world._StoresInUse[_Word * 64 + BitOperations.TrailingZeroCount(_Bits)];
            _Bits &= _Bits - 1;
            return true;
        }
    }
}
