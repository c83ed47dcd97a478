using Quill.Services;

namespace Zeph.Devices;

/// <summary>Starts the platform's online services, which its store needs. Whether or not that succeeds, the start-up continues.</summary>
public sealed class VantorServicesService : ILoadableService
{
    const string Environment = "production";

    /// <summary>Completes when the services have started or failed to.</summary>
    public Operation Initialization { get; } = new();

    public void Load()
    {
        try
        {
            var start = App.Current.Device.OnlineServices.Initialize(Environment);
            start.Then(() => End(start.Error));
        }
        catch (Exception exception)
        {
            End(exception);
        }
    }

    void End(Exception? failure)
    {
        if (failure is not null)
            Log.Warning($"The platform's online services have not started: {failure.Message}");
        Initialization.Complete();
    }
}
