namespace Zeph.Lifecycle.Launching;

/// <summary>Tells a new escort which ship it keeps station on.</summary>
public sealed class InitializeSatellitesSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var satellite in World.Each<NeedInitialize, SatelliteTag, SatelliteSourceData>())
        {
            World.Get<SatelliteSourceData>(satellite).DataSourceEntity = World.CarrierOf(satellite);
            World.Disable<NeedInitialize>(satellite);
        }
    }
}
