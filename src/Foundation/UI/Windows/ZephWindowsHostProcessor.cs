using Quill.UI.Windows;
using Vantor.Interface;

namespace Zeph.UI.Windows;

/// <summary>Puts windows on canvases with the game's interface scale, which outlive every scene.</summary>
public sealed class ZephWindowsHostProcessor : IWindowsHostProcessor
{
    public SceneObject CreateWindowsHost(string name, int sortingOrder)
    {
        var host = Ui.Screen(name, sortingOrder).Object;
        host.KeepAcrossScenes();
        return host;
    }
}
