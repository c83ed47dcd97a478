namespace Zeph.UI;

/// <summary>A screen: the panels that it shows. Each screen has its own subclass, which identifies it.</summary>
public class UIState(params Type[] panels)
{
    /// <summary>The classes of the panels, from back to front.</summary>
    public IReadOnlyList<Type> Panels => panels;
}
