using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Shop;

[NotBuilt]
public sealed class ShopPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
