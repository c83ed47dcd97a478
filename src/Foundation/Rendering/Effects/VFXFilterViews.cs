namespace Zeph.Rendering.Effects;

/// <summary>Adds a filter to the effect whose root it is on.</summary>
public interface IVFXFilterView
{
    IVFXFilter? GetFilter();
}

/// <summary>Gives a small effect a shorter reach than others have.</summary>
public sealed class DistanceVFXFilterView : Component, IVFXFilterView
{
    public required float Distance { get; init; }

    public IVFXFilter GetFilter() => new DistanceVFXFilter(Distance);
}

/// <summary>Exempts its effect from all filters.</summary>
public sealed class IgnoreFiltersView : Component, IVFXFilterView
{
    public IVFXFilter? GetFilter() => null;
}
