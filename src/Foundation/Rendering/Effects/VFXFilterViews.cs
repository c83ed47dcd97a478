namespace Zeph.Rendering.Effects;

/// <summary>Adds a filter to the effect on whose root it sits.</summary>
public interface IVFXFilterView
{
    IVFXFilter? GetFilter();
}

/// <summary>Gives a small effect a shorter reach than the others have.</summary>
public sealed class DistanceVFXFilterView : Component, IVFXFilterView
{
    public required float Distance { get; init; }

    public IVFXFilter GetFilter() => new DistanceVFXFilter(Distance);
}

/// <summary>Frees its effect from all filters.</summary>
public sealed class IgnoreFiltersView : Component, IVFXFilterView
{
    public IVFXFilter? GetFilter() => null;
}
