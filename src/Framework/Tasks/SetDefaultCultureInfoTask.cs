using System.Globalization;

namespace Quill.Tasks;

/// <summary>Makes every thread write and read numbers and dates the same way, whatever the device's language.</summary>
public class SetDefaultCultureInfoTask : AutoCompletedTask
{
    protected override void AutoCompletedRun()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
