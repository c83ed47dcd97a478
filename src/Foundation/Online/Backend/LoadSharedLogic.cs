using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Builds the shared logic from the profile and the definitions.</summary>
[NotBuilt]
public sealed class LoadSharedLogic : NotBuiltTask
{
    public LoadSharedLogic(bool registerModules) { }
}
