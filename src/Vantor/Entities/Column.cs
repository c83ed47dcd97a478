using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>
/// One kind of value for a whole world. It saves a walk over hundreds of entities the question whether each has one, so it is for
/// those that the query has chosen by this very type, and never for tags.
/// </summary>
public readonly struct Column<T>
{
    readonly Store<T> _Store;

    internal Column(Store store) => _Store = Unsafe.As<Store<T>>(store);

    public ref T this[Entity entity]
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get => ref _Store.Pages[entity.Index >> Store.PageShift][entity.Index & (Store.PageSize - 1)];
    }
}
