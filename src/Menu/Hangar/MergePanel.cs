using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Hangar;

[NotBuilt]
public sealed class MergePanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
