namespace Zeph.Bundles;

/// <summary>On-demand bundle loading in the menu with a loading window.</summary>
[NotBuilt]
public sealed class MenuBundleLoadService
{
    public void LoadBundle(string bundle, Action<float>? progress, Action success) { }
}
