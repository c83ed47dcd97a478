using Quill.Toolbox;
using Quill.UI.FastScroll;
using Vantor.Interface;

namespace Zeph.UI.FastScroll;

/// <summary>How the pieces of a fast list fit together: three blank cards in a row.</summary>
public sealed class FastScrollLayoutExample : FastScrollHorizontalLayout
{
    readonly FastScrollLayoutPoolProxy _Pool = new();

    protected override void InitializeData() { }

    protected override void OnFirstFrame()
    {
        Initialize(_Pool);
        DataList = [null, null, null];
        Rebuild();
    }

    protected override void OnDestroyed() => _Pool.Dispose();
}

public sealed class FastScrollLayoutPoolProxy : IFastScrollLayoutWidgetPool, IDisposable
{
    readonly PrefabPool<FastScrollLayoutWidget> _ResourcePool = new(Templates.Get(FastScrollLayoutWidget.TemplatePath));

    public void Push(IFastScrollLayoutWidget widget) => _ResourcePool.Push((FastScrollLayoutWidget)widget);

    public IFastScrollLayoutWidget Pop(object? data) => _ResourcePool.Pop();

    public IFastScrollLayoutWidget GetSource() => Resources.Require<FastScrollLayoutWidget>(FastScrollLayoutWidget.TemplatePath);

    public void Dispose() => _ResourcePool.Dispose();
}

public sealed class FastScrollLayoutWidget : FastScrollLayoutWidgetBase
{
    public const string TemplatePath = "FastScroll/TestWidget";

    const float Side = 100;

    public override void Setup(object? data) { }

    [Template(TemplatePath)]
    static SceneObject Build()
    {
        var root = Ui.Root("TestWidget").Sized(Side);
        root.Card(Palette.Info).Stretch();
        return root.Add(new FastScrollLayoutWidget()).Object;
    }
}
