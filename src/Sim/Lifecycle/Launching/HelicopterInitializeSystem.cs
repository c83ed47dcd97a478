/*
 * Sets the default and the current altitude of a helicopter to the same configured value.
 * NeedInitialize is not removed here, so this repeats for as long as the helicopter has it.
 */
namespace Zeph.Lifecycle.Launching;

/// <summary>Tells a new helicopter how high to fly.</summary>
public sealed class HelicopterInitializeSystem : EntitySystem
{
    [Dependency] readonly HelicoptersSettings _HelicoptersSettings = null!;

    protected override void OnUpdate()
    {
        foreach (var helicopter in World.Each<HelicopterTag, NeedInitialize, HelicopterAltitudeData>())
        {
            ref var altitude = ref World.Get<HelicopterAltitudeData>(helicopter);
            altitude.DefaultFlyAltitude = _HelicoptersSettings.HelicopterFlyAltitude;
            altitude.FlyAltitude = altitude.DefaultFlyAltitude;
        }
    }
}
