namespace Zeph.Air;

/// <summary>Lists the runways below a ship, and which of its launchers uses which.</summary>
public sealed class ShipRunwayAuthoring : Authoring
{
    public required SpawnSocketItemDataAuthoring SocketsAuthoring;

    public override void Bake(Baker baker)
    {
        baker.AddBuffer(Object.FindAll<RunwayDataAuthoring>(Scope.Descendants)
            .Select((runway, index) => new RunwayElement { RunwayEntity = baker.EntityOf(runway), Index = index }));
        baker.AddBuffer(Object.FindAll<PreferredRunwayAuthoring>(Scope.Descendants).Select(preferred => new PreferredRunwayElement
        {
            Value = baker.EntityOf(preferred.Runway),
            SocketIndex = SocketsAuthoring.Sockets.IndexOf(preferred.Object),
        }));
    }
}

/// <summary>One runway; an airplane starts facing as its start does.</summary>
public sealed class RunwayDataAuthoring : Authoring
{
    public new required SceneObject Start;
    public required SceneObject Finish;

    public override void Bake(Baker baker)
    {
        baker.Add(new RunwayData
        {
            Start = baker.EntityOf(Start),
            Finish = baker.EntityOf(Finish),
            Length = Vector3.Distance(Start.Transform.Position, Finish.Transform.Position),
        });
        baker.AddBuffer<TakeOffQueueElement>();
    }
}

/// <summary>On a socket: the runway that its launcher uses.</summary>
public sealed class PreferredRunwayAuthoring : Component
{
    public required RunwayDataAuthoring Runway;
}
