namespace Zeph.UI;

/// <summary>A screen: the panels that it shows. Each has a subclass of its own, by which it is known.</summary>
public class UIState(params Type[] panels)
{
    /// <summary>The classes of the panels, from back to front.</summary>
    public IReadOnlyList<Type> Panels => panels;
}
