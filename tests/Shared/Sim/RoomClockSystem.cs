using Vantor.Entities;
using Zeph.Core;

namespace Zeph.Tests;

/// <summary>Sets the room's clock by the time of a world that has no room.</summary>
public sealed class RoomClockSystem : EntitySystem
{
    protected override void OnCreate() => World.Create(new ServerTime());

    protected override void OnUpdate()
    {
        int now = (int)Math.Round(World.ElapsedTime * 1000);
        World.Singleton<ServerTime>().Advance(now, now);
    }
}
