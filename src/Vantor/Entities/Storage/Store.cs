using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>Which entities of one world carry one type; subclasses hold the values.</summary>
internal abstract class Store(ComponentType type)
{
    public const int PageShift = 8;
    public const int PageSize = 1 << PageShift;

    public readonly ComponentType Type = type;

    /// <summary>The store's index in its world, and so its bit in an entity's set of types.</summary>
    public int Ordinal;

    public ulong[] Present = [];
    public ulong[] Disabled = [];

    /// <summary>What queries see: present, switched on and not part of a prototype.</summary>
    public ulong[] Seen = [];
    public int SeenCount;

    /// <summary>The words of <see cref="Seen"/> outside of which no bit has ever been set.</summary>
    public int FirstWord = int.MaxValue, EndWord;

    public virtual void Grow(int capacity)
    {
        Array.Resize(ref Present, capacity / 64);
        Array.Resize(ref Disabled, capacity / 64);
        Array.Resize(ref Seen, capacity / 64);
    }

    /// <summary>Only for the number of an existing entity, for which every store of its world has room.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Holds(int index) => (Present.Unchecked(index >> 6) & 1UL << index) != 0;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Show(int index)
    {
        ref var word = ref Seen[index >> 6];
        SeenCount += (int)(~word >> index & 1);
        word |= 1UL << index;
        FirstWord = Math.Min(FirstWord, index >> 6);
        EndWord = Math.Max(EndWord, (index >> 6) + 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Hide(int index)
    {
        ref var word = ref Seen[index >> 6];
        SeenCount -= (int)(word >> index & 1);
        word &= ~(1UL << index);
    }

    /// <summary>Gives the entity the value that a newly added component has.</summary>
    public abstract void Reset(int index);

    /// <summary>Lets go of the value of an entity that has just left the store.</summary>
    public abstract void Forget(int index);

    public abstract void Copy(int from, int to, EntityMap map);
}

/// <summary>Values in pages that never move, so a reference to one survives every change of the world.</summary>
internal class Store<T>(ComponentType type) : Store(type)
{
    public T[][] Pages = [];

    /// <summary>
    /// Unused pages, for reuse. Otherwise short-lived components would end up with a page for every range of entity numbers.
    /// </summary>
    readonly Stack<T[]> _SparePages = [];

    public override void Grow(int capacity)
    {
        base.Grow(capacity);
        Array.Resize(ref Pages, capacity >> PageShift);
    }

    /// <summary>The value of an entity that is known to have one; nothing is checked.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref T At(int index) => ref Pages.Unchecked(index >> PageShift).Unchecked(index & (PageSize - 1));

    /// <summary>The place for an entity's value, made if need be.</summary>
    public ref T Place(int index) => ref (Pages[index >> PageShift] ??= NewPage())[index & (PageSize - 1)];

    public override void Reset(int index) => Place(index) = (T)Activator.CreateInstance(typeof(T))!;

    public override void Forget(int index)
    {
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            At(index) = default!;

        var page = index >> PageShift;
        if (Present.AsSpan(page * (PageSize / 64), PageSize / 64).ContainsAnyExcept(0UL))
            return;

        _SparePages.Push(Pages[page]);
        Pages[page] = null!;
    }

    public override void Copy(int from, int to, EntityMap map)
    {
        ref var value = ref Place(to);
        value = At(from);
        EntityRemapper<T>.Apply?.Invoke(map, ref value);
    }

    T[] NewPage() => _SparePages.TryPop(out var spare) ? spare : new T[PageSize];
}

/// <summary>A released buffer serves the next entity, so that entities that come and go by the hundred allocate nothing.</summary>
internal sealed class BufferStore<T>(ComponentType type) : Store<Buffer<T>>(type) where T : struct, IBufferElement
{
    readonly Stack<Buffer<T>> _Spare = [];

    public override void Reset(int index) => (Place(index) ??= _Spare.TryPop(out var spare) ? spare : new Buffer<T>()).Clear();

    public override void Forget(int index)
    {
        At(index).Release();
        _Spare.Push(At(index));
        base.Forget(index);
    }

    public override void Copy(int from, int to, EntityMap map)
    {
        Reset(to);
        var buffer = At(to);
        buffer.AddRange(At(from).Span);
        if (EntityRemapper<T>.Apply is not { } remap)
            return;

        foreach (ref var element in buffer)
            remap(map, ref element);
    }
}
