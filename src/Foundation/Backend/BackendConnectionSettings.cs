namespace TamberLib.Backend;

/// <summary>Where the backend is.</summary>
[NotBuilt]
public sealed class BackendConnectionSettings;
