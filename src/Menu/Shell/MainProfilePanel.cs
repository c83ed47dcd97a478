/*
 * Gives MainProfileUIState an empty panel, shown along with the shared header.
 */
using Vantor.Interface;

namespace Zeph.Shell;

[NotBuilt]
public sealed class MainProfilePanel : MenuPanel
{
    protected override void Build(RectTransform body) { }
}
