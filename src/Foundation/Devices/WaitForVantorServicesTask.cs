using Quill.Tasks;

namespace Zeph.Devices;

/// <summary>Waits until the platform's online services have started or failed to.</summary>
public sealed class WaitForVantorServicesTask : Task
{
    [Dependency] readonly VantorServicesService _VantorServices = null!;

    public override void Run() => _VantorServices.Initialization.Then(() => OnComplete(this));
}
