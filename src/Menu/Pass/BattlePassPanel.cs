using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Pass;

[NotBuilt]
public sealed class BattlePassPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
