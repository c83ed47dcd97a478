namespace Zeph.Net;

/// <summary>The clock of the worlds without a room, so that the sea moves there too.</summary>
public sealed class MenuServerTimeSystem : EntitySystem
{
    int _CurrentTicks;
    float _PartOfTick;

    protected override void OnCreate() => World.Create(new ServerTime());

    protected override void OnUpdate()
    {
        // A frame may be shorter than a tick.
        _PartOfTick += DeltaTime * 1000;
        _CurrentTicks += (int)_PartOfTick;
        _PartOfTick -= (int)_PartOfTick;
        World.Singleton<ServerTime>().Advance(Clock.Current.TickCount, _CurrentTicks);
    }
}
