namespace Vantor.Drawing;

/// <summary>Targets by name that are recreated when their size or format changes, and freed when they are no longer requested.</summary>
public sealed class RenderTargetPool
{
    const int IdleFrames = 120;

    readonly Dictionary<(string Name, int Index), (RenderTarget Target, long Used)> _Targets = [];
    long _Frame;

    /// <param name="index">Tells apart the members of a chain that share a name.</param>
    public RenderTarget Get(string name, int width, int height, TextureFormat format, bool withDepth = false,
        TextureFilter filter = TextureFilter.Linear, int index = 0)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        var target = _Targets.GetValueOrDefault((name, index)).Target;
        if (target is null || (target.Width, target.Height, target.Texture.Format) != (width, height, format))
        {
            target?.DisposeWhole();
            target = new RenderTarget(width, height, format, withDepth, filter) { Name = name };
        }

        _Targets[(name, index)] = (target, _Frame);
        return target;
    }

    internal void EndFrame()
    {
        _Frame++;
        FreeUsedBefore(_Frame - IdleFrames);
    }

    internal void Clear() => FreeUsedBefore(long.MaxValue);

    void FreeUsedBefore(long frame)
    {
        foreach (var (key, (target, used)) in _Targets)
        {
            if (used >= frame)
                continue;
            target.DisposeWhole();
            _Targets.Remove(key);
        }
    }
}
