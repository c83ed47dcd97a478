namespace Zeph.UI;

/// <summary>A screen: the panels that it shows. Each has a subclass of its own, by which it is known.</summary>
public class UIState
{
    /// <summary>The classes of the panels, from back to front.</summary>
    public Type[] Panels { get; init; } = [];
}
