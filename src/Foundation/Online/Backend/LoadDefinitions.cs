using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Loads the packaged game definitions.</summary>
[NotBuilt]
public sealed class LoadDefinitions : NotBuiltTask
{
    public LoadDefinitions(string path) { }
}
