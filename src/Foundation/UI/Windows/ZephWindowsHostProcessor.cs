using Quill.UI.Windows;
using Vantor.Interface;

namespace Zeph.UI.Windows;

/// <summary>Windows stand on canvases in the house scale, which outlive every scene.</summary>
public sealed class ZephWindowsHostProcessor : IWindowsHostProcessor
{
    public SceneObject CreateWindowsHost(string name, int sortingOrder)
    {
        var host = Ui.Screen(name, sortingOrder).Object;
        host.KeepAcrossScenes();
        return host;
    }
}
