namespace TamberLib.Collections;

/// <summary>An equality given as functions. Without a hash function everything shares one bucket.</summary>
[UnusedByGame]
public class FuncEqualityComparer<T>(Func<T, T, bool> comparer, Func<T, int>? hash = null) : IEqualityComparer<T>
{
    public bool Equals(T? x, T? y) => comparer(x!, y!);

    public int GetHashCode(T obj) => hash?.Invoke(obj) ?? 0;
}
