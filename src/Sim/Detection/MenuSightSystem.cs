namespace Zeph.Detection;

/// <summary>In the port the shown ship looks where the camera looks.</summary>
public sealed class MenuSightSystem : EntitySystem
{
    static readonly Query _Shown = Query.All<MainPawnTag, TargetData, WorldMatrix, SightData>();

    protected override void OnUpdate()
    {
        var sight = SightData.Of(World.Singleton<CameraInfo>());
        foreach (var ship in World.Each(_Shown))
            World.Get<SightData>(ship) = sight;
    }
}
