namespace Zeph.Net;

/// <summary>A clock of its own for the worlds without a room, so that the sea moves there too.</summary>
public sealed class MenuServerTimeSystem : EntitySystem
{
    int _CurrentTicks;

    protected override void OnCreate() => World.Create(new ServerTime());

    protected override void OnUpdate()
    {
        _CurrentTicks += (int)(DeltaTime * 1000);
        World.Singleton<ServerTime>().Advance(Clock.Current.TickCount, _CurrentTicks);
    }
}
