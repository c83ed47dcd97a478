using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Pass;

[NotBuilt]
public sealed class RookiePathPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
