namespace TamberLib.Online.Backend;

/// <summary>Where the backend is.</summary>
[NotBuilt]
public sealed class BackendConnectionSettings;
