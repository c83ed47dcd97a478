using Zeph.Items.Records;
using Zeph.Markers.Radar;
using Zeph.Prefabs;

namespace Zeph.SceneTemplates;

/// <summary>A battle scene for every file of <c>content/Maps</c> that is named like one of the game's <see cref="Scenes"/>.</summary>
static class MapScenes
{
    const int LineLength = MatchmakerDataToolService.PlayerInTeam;

    /// <summary>A ship longer than this many metres lies further out, because her camera would otherwise be among the cranes.</summary>
    const float MaxLengthAtBerth = 21;

    [TemplateFamily("Scenes")]
    static IEnumerable<Template> All() => Enum.GetNames<Scenes>()
        .Where(name => ContentFiles.Shipped.Find($"{MapLayout.Folder}/{name}{ContentFiles.DataEnding}") is not null)
        .Select(name => new Template(Stage.SceneFolder + name, () => Build(MapLayout.Load(name))));

    static SceneObject Build(MapLayout map)
    {
        var container = ContainerHolder.Container;
        var offer = container.Resolve<BattleMapConfigsProvider>()?.BattleMapConfig.FirstOrDefault(each => each.BattleMapName == map.AssetName);

        // The waves carry the hulls, so players who meet in a battle must have the same.
        bool isShared = container.Resolve<MatchmakerMatchInfo>() is { RealPlayersCount: > 1 };
        var wished = isShared ? null : container.Resolve<GameStartParameters>()?.Weather;
        var root = Outdoors.Around(map, withBodies: true, offer?.AvailableEnvironments, wished);
        root.Add(SpawnPoints(map));
        LandingSites.Build(map, root);
        root.Add(new SeaAmbience());
        var bounds = root.Add(new MapBounds { GameBoundsSize = map.Size / 2, ArtworkBoundsSize = map.Size, TerrainBoundsSize = map.Size });
        MapBoundsRoot.Build(bounds, root);
        root.Add(new MinimapSettings { Map = map });
        root.Add(new CustomNavmeshBake { Map = map });

        var camera = new SceneObject("ShowCamera", root).Add(Lookout(map));
        var subject = new SceneObject("Sight", root).Transform;
        subject.SetPose(camera.Centre, Rotations.Euler(0, camera.Heading, 0));

        var transfer = Outdoors.VirtualCamera("TransferCamera", root, fieldOfView: 50);
        transfer.Enabled = false;
        root.Add(new MMTransferCamera { Camera = transfer, Subject = subject, TargetHeight = 190, TargetOffsetMultiplier = -1.2f });
        CameraRig.Build(root, CameraConfig.Shipped.Battle, map.Terrain.HeightAt, map.SkylineAt);
        BattleScreen.Build(root);
        LessonScenes.Build(map, root);
        return root;
    }

    static SpawnPointsProvider SpawnPoints(MapLayout map)
    {
        TeamSpawnPoints Line(int team) => new([.. Enumerable.Range(0, LineLength).Select(index => map.SpawnPlace(team, index))]);
        return new SpawnPointsProvider
        {
            DefaultSpawnSet = new SpawnSetProvider([.. Enumerable.Range(0, map.Fleets.Count).Select(Line)]),
            SpawnSets = map.TestTargets.Count > 0 ? [TestRange(map)] : [],
        };
    }

    /// <summary>The tested ship lies in the harbour, and its targets outside.</summary>
    static SpawnSetProvider TestRange(MapLayout map)
    {
        var berth = map.Harbours[0].Berth;
        var tested = ItemCatalogue.Shipped.Find(ContainerHolder.Container.Require<TestDriveService>().TestingShipModel) as ShipItem;
        float overhang = Maths.AtLeast((tested?.Model.Length ?? 0) - MaxLengthAtBerth, 0);
        var targets = Enumerable.Range(0, map.TestTargets.Count).Select(map.TestTargetPlace);
        return new SpawnSetProvider([new([berth.Moved(new Vector2(0, overhang))]), new([.. targets])])
        {
            AvailableGameMode = [GameModeType.TestDriveMode],
        };
    }

    /// <summary>Shows the map's best view from the open water: its harbour, or else the highest island, if there is one.</summary>
    static ShowCamera Lookout(MapLayout map)
    {
        var (sight, heading, distance) = (map.Harbours, map.Islands.MaxBy(island => island.Height)) switch
        {
            ([var harbour, ..], _) => (harbour.Place, harbour.Heading + 160, 170),
            (_, { } island) => (island.Place, island.Place.AtHeight(0).Heading() + 15, island.Radius * 1.5f + 70),
            _ => (Vector2.Zero, 0f, 170f),
        };
        return new ShowCamera { Centre = sight.AtHeight(10), Distance = distance, Heading = heading, Elevation = 5, FieldOfView = 44 };
    }
}
