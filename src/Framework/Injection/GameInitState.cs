namespace VantorDI;

/// <summary>Whether this thread's composition root exists, so that components may inject themselves.</summary>
public static class GameInitState
{
    [field: ThreadStatic]
    public static bool InitComplete { get; set; }
}
