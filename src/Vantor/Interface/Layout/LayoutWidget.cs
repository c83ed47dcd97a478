namespace Vantor.Interface;

/// <summary>A component that affects sizes and places.</summary>
public abstract class LayoutWidget : Widget
{
    /// <summary>Sets a field that the layout depends on.</summary>
    protected void Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        if (IsRunning)
            RectTransform.MarkForLayout();
    }
}
