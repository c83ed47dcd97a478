namespace Zeph.SceneTemplates;

/// <summary>A battle scene for every file of <c>content/Maps</c> that is named like one of the game's <see cref="Scenes"/>.</summary>
static class MapScenes
{
    [TemplateFamily("Scenes")]
    static IEnumerable<Template> All() => Enum.GetNames<Scenes>()
        .Where(name => ContentFiles.Shipped.Find($"{MapLayout.Folder}/{name}{ContentFiles.DataEnding}") is not null)
        .Select(name => new Template(Stage.SceneFolder + name, () => Build(MapLayout.Load(name))));

    static SceneObject Build(MapLayout map)
    {
        var root = Outdoors.Around(map, withBodies: true);
        root.Add(new MapBounds { GameBoundsSize = map.Size, ArtworkBoundsSize = map.Size, TerrainBoundsSize = map.Size });

        var start = map.Spawn(team: 0, index: 0);
        var camera = new SceneObject("ShowCamera", root)
            .Add(new ShowCamera { Centre = start.Position + Vectors.Up * 16, Distance = 110, Heading = start.Heading, FieldOfView = 46 });
        var subject = new SceneObject("Start", root).Transform;
        subject.SetPose(camera.Centre, start.Rotation);

        var transfer = Outdoors.VirtualCamera("TransferCamera", root, fieldOfView: 50);
        transfer.Enabled = false;
        root.Add(new MMTransferCamera { Camera = transfer, Subject = subject, TargetHeight = 190, TargetOffsetMultiplier = -1.2f });
        LookoutScreen.Build(root, map, camera);
        return root;
    }
}
