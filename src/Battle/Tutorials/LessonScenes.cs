using Vantor.Bodies;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Models.Land;
using Zeph.Physics;
using Zeph.Profile.Tutorials;
using Zeph.Tutorials.Classic;
using Zeph.Tutorials.FirstLesson;

namespace Zeph.Tutorials;

/// <summary>The two lessons at sea, each laid out on its map: the steps in their order, with their marks, pauses and bounds.</summary>
public static class LessonScenes
{
    /// <summary>Seconds between two steps: long enough to see that something is done, too short to feel unresponsive.</summary>
    const float Beat = 0.5f;

    /// <summary>Metres that a ship may stray from the line to its mark: without the rudder, and with it.</summary>
    const float Lane = 25, Leeway = 90;

    /// <summary>Metres from the middle of that line to the walls that keep a ship without a rudder on it.</summary>
    const float ToWall = 18;

    /// <summary>
    /// Degrees by which the bow may miss the middle of the second mark, seen from the first. It then visibly points into the ring, and the
    /// ship sails into it.
    /// </summary>
    const float WellInsideTheRing = 9;

    /// <summary>Does nothing for a map without a lesson.</summary>
    public static void Build(MapLayout map, SceneObject root)
    {
        if (map.AssetName == nameof(Scenes.TutorialPW))
            BuildFirst(map, root);
        else if (map.AssetName == nameof(Scenes.Tutorial))
            BuildClassic(map, root);
    }

    static void BuildFirst(MapLayout map, SceneObject root)
    {
        new LessonScreen(root, skipInset: 40);
        var start = map.Fleets[0];
        var first = new Waypoint(root, map.Waypoints[0]);
        var second = new Waypoint(root, map.Waypoints[1]);
        AddWalls(root, start, first);
        var turned = first.Place with { Heading = (second.Position - first.Position).Heading() };
        root.Add(new TutorialView())
            .Add(new FirstTutorialPWPrepareStep())
            .Add(new FirstTutorialPWWelcomeStep { StartDelay = 0, WaitTime = 1.5f })
            .Add(new FirstTutorialPWMoveForwardStep { StartDelay = 0, Target = first }.InitializeBound(start, LaneTo(start, first, Lane)))
            .Add(new FirstTutorialPWTurnStep { StartDelay = Beat, Target = second, MaxDeltaAngle = WellInsideTheRing }
                .InitializeBound(first.Place, new CircleTutorialBound(first.Place.Place)))
            .Add(new FirstTutorialPWMoveToCheckpointStep { StartDelay = Beat, Target = second }
                .InitializeBound(turned, new CircleTutorialBound(first.Place.Place), LaneTo(turned, second, Lane)))
            .Add(new FirstTutorialPWFindAnEnemyStep { StartDelay = 2 * Beat })
            .Add(new FirstTutorialPWFocusOnEnemyStep { StartDelay = 0 })
            .Add(new FirstTutorialPWFireSingleStep { StartDelay = Beat })
            .Add(new FirstTutorialPWRocketFireStep { StartDelay = Beat })
            .Add(new FirstTutorialPWHealStep { StartDelay = Beat, WaitTime = 1 })
            .Add(new FirstTutorialPWKillEnemyStep())
            .Add(new FirstTutorialPWFinishTutorialStep { StartDelay = 3 });
    }

    static void BuildClassic(MapLayout map, SceneObject root)
    {
        // The radar is in the corner here.
        new LessonScreen(root, skipInset: 344);
        var start = map.Fleets[0];
        var first = new Waypoint(root, map.Waypoints[0]);
        var range = new Waypoint(root, map.Waypoints[1]);
        var meeting = new Waypoint(root, map.Waypoints[2]);
        var setOut = LaneTo(start, first, Leeway);
        var nearRange = new CircleTutorialBound(range.Place.Place, Leeway);
        var nearBeach = new CircleTutorialBound(map.LandingZones[0].Place, 2.5f * Leeway);
        root.Add(new TutorialView())
            .Add(new WelcomeStep { StartDelay = 0 })
            .Add(new MoveQuestStep { StartDelay = 0 })
            .Add(new MoveForwardStep { StartDelay = 0, TextHintDelay = 0 }.InitializeBound(start, setOut))
            .Add(new TurnStep().InitializeBound(start, setOut))
            .Add(new MoveToPointStep { StartDelay = Beat, Target = first, MoveDistance = 14 }.InitializeBound(start, setOut))
            .Add(new CameraControlStep { StartDelay = Beat }.InitializeBound(first.Place, setOut))
            .Add(new TutorialTargetStep { StartDelay = Beat })
            .Add(new MoveToShootingRangeQuestStep { StartDelay = 0, Target = range, MoveDistance = 14 }
                .InitializeBound(first.Place, LaneTo(first.Place, range, Leeway)))
            .Add(new RadarStep())
            .Add(new FocusStep { StartDelay = 0 }.InitializeBound(range.Place, nearRange))
            .Add(new ZoomStep { StartDelay = 0 }.InitializeBound(range.Place, nearRange))
            .Add(new ShootStep { StartDelay = 0 }.InitializeBound(range.Place, nearRange))
            .Add(new ChangeWeaponAndKillStep { StartDelay = 0 }.InitializeBound(range.Place, nearRange))
            .Add(new KillStep { StartDelay = 3 }.InitializeBound(range.Place, nearRange))
            .Add(new DestroyAlliesStep { Target = meeting, MoveDistance = 14, WaitTime = Beat, EndingTime = 4 }
                .InitializeBound(range.Place, nearRange, LaneTo(range.Place, meeting, Leeway)))
            .Add(new LandingIntroduceStep { StartDelay = 0 })
            .Add(new LaunchLandingStep { StartDelay = 0 }.InitializeBound(meeting.Place, nearBeach))
            .Add(new MoveToLandingPointStep().InitializeBound(meeting.Place, nearBeach))
            .Add(new LandingStep { StartDelay = 0 }.InitializeBound(meeting.Place, nearBeach))
            .Add(new FinishFirstTutorialStep());
    }

    /// <summary>The walls are invisible, and are removed once the mark is reached.</summary>
    static void AddWalls(SceneObject root, MapPlace from, Waypoint to)
    {
        var way = to.Position - from.Position;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var wall = new SceneObject("Wall", root);
            wall.Transform.SetPose((from.Position + to.Position) / 2, Rotations.Look(way));
            wall.Transform.Position += wall.Transform.Right * side * ToWall;
            wall.Add(new ColliderAuthoring
            {
                Shape = ColliderShape.Box(new Vector3(1, 12, way.Length() + 2 * Lane)),
                Filter = new CollisionFilter(PhysicsCategoryConfig.Floating, PhysicsCategoryConfig.Ship),
            });
            wall.Add(new CollisionWallAuthoring());
        }
    }

    /// <summary>The water along the straight line to a mark, with the given metres to spare on every side.</summary>
    static RectTutorialBound LaneTo(MapPlace from, Waypoint to, float spare)
    {
        var way = to.Position - from.Position;
        return new RectTutorialBound(new MapPlace((from.Place + to.Place.Place) / 2, way.Heading()), 2 * spare, way.Length() + 2 * spare);
    }
}
