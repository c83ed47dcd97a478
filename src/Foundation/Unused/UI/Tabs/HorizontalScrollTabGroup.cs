namespace Quill.UI.Tabs;

[UnusedByGame]
public sealed class HorizontalScrollTabGroup : ScrollTabGroup
{
    protected override int Axis => 0;
}
