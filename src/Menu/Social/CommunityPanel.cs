/*
 * Declares a menu panel whose Build adds nothing to the body.
 */
using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Social;

[NotBuilt]
public sealed class CommunityPanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
