namespace Zeph.Lifecycle;

/// <summary>An escort that the player takes over loses the help that its bot had for keeping station.</summary>
public sealed class ClearSatellitesSpeedBuffOnControlSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var satellite in World.Each<DesiredCameraTargetTag, SatelliteTag, AIBuffElementData>())
        {
            var buffs = World.Buffer<AIBuffElementData>(satellite);
            if (buffs.IsEmpty)
                continue;

            Log.Error("remove speed buff from sattelite on control");
            foreach (var buff in buffs)
                World.Create(new RemoveStatModificationIntention { Source = satellite, Target = satellite, StatModificationId = buff.Id });
            buffs.Clear();
        }
    }
}
