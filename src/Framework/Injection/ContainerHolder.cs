namespace VantorDI;

/// <summary>This thread's current container, for code without injection. A battle room has its own container and never uses this.</summary>
public static class ContainerHolder
{
    [ThreadStatic] static Container? _Container;

    public static Container Container
    {
        get => _Container ??= new Container();
        set => _Container = value;
    }
}
