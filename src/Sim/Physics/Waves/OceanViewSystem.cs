using Vantor.Drawing.Outdoors;

namespace Zeph.Physics.Waves;

/// <summary>Runs the drawn sea by the room's clock, so that all players see the waves that carry their hulls.</summary>
public sealed class OceanViewSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        if (Sea.Current is { } sea && World.TryGetSingleton(out ServerTime time))
            sea.Time = time.RoomSeconds;
    }
}
