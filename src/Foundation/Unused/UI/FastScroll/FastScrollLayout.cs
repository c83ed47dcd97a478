using Vantor.Interface;

namespace Quill.UI.FastScroll;

[UnusedByGame]
public interface IFastScrollLayoutWidget : IElement
{
    /// <summary>The index of the item that it shows.</summary>
    int LayoutIndex { get; set; }

    void Setup(object? data);
}

[UnusedByGame]
public abstract class FastScrollLayoutWidgetBase : Widget, IFastScrollLayoutWidget
{
    public int LayoutIndex { get; set; }

    public abstract void Setup(object? data);
}

[UnusedByGame]
public interface IFastScrollLayoutWidgetPool
{
    void Push(IFastScrollLayoutWidget widget);

    IFastScrollLayoutWidget Pop(object? data);

    /// <summary>The widget whose size is used for all.</summary>
    IFastScrollLayoutWidget GetSource();
}

/// <summary>Placed on a scroll view, shows any number of items with only as many widgets as are visible.</summary>
[UnusedByGame]
public abstract class FastScrollLayout : Widget
{
    public Insets Padding { get; init; }
    public bool Initialized { get; private set; }

    /// <summary>Call <see cref="Rebuild"/> after changing it.</summary>
    public List<object?> DataList { get; set; } = [];
    public List<IFastScrollLayoutWidget> WidgetList { get; } = [];

    public abstract int ColumnMaxCount { get; }
    public abstract int RowMaxCount { get; }

    protected ScrollView View => field ??= Object.Require<ScrollView>();
    protected IFastScrollLayoutWidgetPool WidgetPool { get; private set; } = null!;
    protected Vector2 WidgetSize { get; private set; }

    public void Initialize(IFastScrollLayoutWidgetPool widgetPool)
    {
        if (Initialized)
            return;
        WidgetPool = widgetPool;
        WidgetSize = widgetPool.GetSource().RectTransform.Size;
        foreach (var child in View.Content.Object.Children)
            child.Destroy();

        View.Changed += _ => RefreshWidgets(force: false);
        View.Viewport.SizeChanged += () => RefreshWidgets(force: false);
        View.Content.SizeChanged += () => WidgetList.ForEach(RefreshWidgetOnContentSizeChanged);
        InitializeData();
        Rebuild();
        Initialized = true;
    }

    /// <summary>Measures the list again and shows its beginning.</summary>
    public abstract void Rebuild();

    /// <param name="force">Also sets up widgets again that stay visible.</param>
    public abstract void RefreshWidgets(bool force);

    protected abstract void InitializeData();

    protected abstract void RefreshWidgetOnContentSizeChanged(IFastScrollLayoutWidget widget);
}
