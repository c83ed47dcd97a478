namespace Vantor;

/// <summary>How this program was built.</summary>
public static class Build
{
    public static string Version { get; } = typeof(Build).Assembly.GetName().Version!.ToString(fieldCount: 3);

    /// <summary>True in the Debug configuration, the only one with cheats and debug drawing.</summary>
#if DEBUG
    public static bool IsDevelopment => true;
#else
    public static bool IsDevelopment => false;
#endif
}
