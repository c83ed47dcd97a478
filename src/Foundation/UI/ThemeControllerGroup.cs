using Quill.UI.Interpolators;

namespace Zeph.UI;

/// <summary>Makes a part of a screen light or dark: its drivers are at 0 for light and at 1 for dark.</summary>
public sealed class ThemeControllerGroup : Component
{
    public List<UIInterpolatorDriver> InterpolatorDrivers { get; init; } = [];
    public List<ThemeControllerGroup> ThemeControllers { get; init; } = [];
    public UIThemeType CurrentTheme { get; private set; }

    /// <param name="force">Skips the animation.</param>
    public void SetTheme(UIThemeType theme, bool force = false)
    {
        CurrentTheme = theme;
        foreach (var driver in InterpolatorDrivers)
            driver.Steer(theme == UIThemeType.Dark, force);

        foreach (var nested in ThemeControllers)
            nested.SetTheme(theme, force);
    }

    /// <summary>Finds the groups below it, and the drivers below it that do not belong to one of those groups.</summary>
    [UnusedByGame]
    public void GatherInterpolatorDrivers()
    {
        var drivers = Object.FindAll<UIInterpolatorDriver>(Scope.Descendants, inactiveToo: true)
            .Where(driver => driver.Object.Find<ThemeControllerGroup>(Scope.Ancestors, inactiveToo: true) == this);
        var groups = Object.FindAll<ThemeControllerGroup>(Scope.Descendants, inactiveToo: true).Where(group => group != this);
        InterpolatorDrivers.AddRange([.. drivers.Except(InterpolatorDrivers)]);
        ThemeControllers.AddRange([.. groups.Except(ThemeControllers)]);
        SetTheme(CurrentTheme, force: true);
    }

    protected override void OnCreated() => SetTheme(CurrentTheme, force: true);
}
