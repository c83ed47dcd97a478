/*
 * Provides a menu panel whose Build adds nothing to its body.
 */
using Vantor.Interface;
using Zeph.Shell;

namespace Zeph.Events;

[NotBuilt]
public sealed class DropRoulettePanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
