using Vantor.Interface;

namespace Zeph.Shell;

[NotBuilt]
public sealed class SettingsPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
