using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Shop;

[NotBuilt]
public sealed class ItemShopPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
