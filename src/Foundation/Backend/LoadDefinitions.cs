using Zeph.Startup;

namespace Zeph.Backend;

/// <summary>Loads the packaged game definitions.</summary>
[NotBuilt]
public sealed class LoadDefinitions : NotBuiltTask
{
    public LoadDefinitions(string path) { }
}
