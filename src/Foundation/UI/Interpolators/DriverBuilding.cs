using Vantor.Interface;

namespace Quill.UI.Interpolators;

public static class DriverBuilding
{
    /// <summary>Adds a driver that moves only these interpolators, not those of descendants.</summary>
    public static TDriver DrivenBy<TDriver>(this IElement element, TDriver driver, params UIInterpolator[] interpolators)
        where TDriver : UIInterpolatorDriver => element.RectTransform.Object.DrivenBy(driver, interpolators);

    public static TDriver DrivenBy<TDriver>(this SceneObject host, TDriver driver, params UIInterpolator[] interpolators)
        where TDriver : UIInterpolatorDriver
    {
        host.Add(new UIInterpolatorGroup { Interpolators = [.. interpolators.Select(host.Add)], GatherInterpolators = false });
        return host.Add(driver);
    }
}
