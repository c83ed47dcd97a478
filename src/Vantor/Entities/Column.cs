using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>
/// All values of one component type in a world. Reading does not check whether an entity has the component, which saves time in walks over
/// hundreds of entities. Use it only if the query requires this type, and never for tags.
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
