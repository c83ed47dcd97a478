namespace Quill.Toolbox;

/// <summary>Unused instances of one template, under their own root object. The pool grows without limit.</summary>
public sealed class PrefabPool<T>(Template template, string? name = null, Action<T>? onCreateInstance = null) : IHierarchyItem, IDisposable
    where T : Component
{
    readonly SceneObject _Root = new(string.IsNullOrEmpty(name) ? typeof(T).Name : name);
    readonly Stack<T> _Instances = new();

    public Transform Transform => _Root.Transform;

    /// <summary>Returns the most recently returned instance, or a new one.</summary>
    public T Pop(bool enableOnPop = true)
    {
        T? instance = null;
        while (!instance.IsAlive())
            instance = _Instances.TryPop(out var idle) ? idle : CreateInstance();
        if (enableOnPop)
            instance.Object.Active = true;
        return instance;
    }

    /// <summary>Does nothing once the pool or the instance is destroyed.</summary>
    public void Push(T instance, bool disableOnPush = true)
    {
        if (!_Root.IsAlive() || !instance.IsAlive())
            return;

        _Instances.Push(instance);
        if (instance.Object.Parent != _Root)
            instance.Object.SetParent(_Root, keepWorld: true);
        if (disableOnPush)
            instance.Object.Active = false;
    }

    /// <summary>Creates instances until this many are unused.</summary>
    public void PrewarmPool(int prewarmSize)
    {
        while (_Instances.Count < prewarmSize && _Root.IsAlive())
            Push(CreateInstance());
    }

    public void Attach(IHierarchyItem item) => throw new NotSupportedException("A pool holds only its own instances.");

    public void Dispose()
    {
        _Instances.Clear();
        _Root.Destroy();
    }

    T CreateInstance()
    {
        var instance = template.Instantiate<T>(_Root);
        onCreateInstance?.Invoke(instance);
        return instance;
    }
}
