namespace Vantor.Drawing;

/// <summary>
/// Data that gets a copy on the graphics card when it is first drawn. Until then any one thread may fill it. The copy is freed with the
/// object; disposing only frees it sooner, and it is made again if the object is drawn again.
/// </summary>
public abstract class GpuResource : IDisposable
{
    Gpu? _Owner;

    ~GpuResource() => Dispose();

    public string Name { get; set; } = "";

    public void Dispose()
    {
        if (_Owner is { } owner)
            Release(owner);
        _Owner = null;
    }

    /// <summary>True when the card has no copy yet and the caller must make one.</summary>
    private protected bool MoveTo(Gpu gpu)
    {
        if (_Owner == gpu)
            return false;
        Dispose();
        _Owner = gpu;
        return true;
    }

    private protected abstract void Release(Gpu gpu);
}
