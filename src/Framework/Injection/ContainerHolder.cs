namespace VantorDI;

/// <summary>This thread's current container, for code that nobody injects. A battle room has its own and never reads this.</summary>
public static class ContainerHolder
{
    [ThreadStatic] static Container? _Container;

    public static Container Container
    {
        get => _Container ??= new Container();
        set => _Container = value;
    }
}
