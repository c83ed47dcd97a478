namespace Zeph.Lifecycle;

/// <summary>An escort that the player takes over loses the help that its bot had for keeping station.</summary>
public sealed class ClearSatellitesSpeedBuffOnControlSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var satellite in World.Each<LocalPlayerControlTag, SatelliteTag, AIBuffElementData>())
        {
            if (World.Buffer<AIBuffElementData>(satellite).IsEmpty)
                continue;

            Log.Info("remove speed buff from sattelite on control");
            World.RemoveBotBuffs(satellite);
        }
    }
}
